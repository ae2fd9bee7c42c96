#pragma once
// What a pick on the map means to each kind of army. Where a pick holds both a drawn route and a city, these are two
// orders, to be put to the player in turn.
#include <vector>

#include "realm/affairs/map/route_order.hpp"
#include "realm/throne/army/field_order.hpp"

using FieldOrders = std::vector<FieldOrder>;

// A battle army enters, attacks or marches.
FieldOrders orderRoute(Army army, const PathChoice& choice);
// Builders and explorers enter an own city or follow a route; a transport only does the first.
FieldOrders orderTeamRoute(Army team, const PathChoice& choice);
FieldOrders orderTransportRoute(Army transport, const PathChoice& choice);

// It shuttles between the city that it came from and another.
FieldOrders orderPatrol(Army army, const PathChoice& choice);
FieldOrder orderEndOfPatrol(Army army);

// A tower or a fortress takes aim at what lies within its range, and strikes that before anything else.
FieldOrders orderFixedTarget(Army army, const PathChoice& choice);
std::string whyNoFixedTarget(Army army);

// Why the officers of what was picked cannot be challenged to a duel; "" when they can. All who can.
std::string whyNoChallenge(Army army, const PathChoice& choice);
std::vector<PathChoice> getChallengeable(Army army);
