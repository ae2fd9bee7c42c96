#pragma once

namespace art::map {

enum class Season { spring, summer, autumn, winter };  // winter is snow; where none falls, it is always summer

}  // namespace art::map
