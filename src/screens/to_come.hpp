#pragma once
// The windows that are still to be written. A button that leads to one calls notYet(), which says so to the player.
// Who writes the window takes its line out: the compiler then shows him every button to wire.

// clang-format off
#define WINDOWS_TO_COME(WINDOW)                 \
  /* the front cover */                         \
  WINDOW(NewStoryWin, "新的征途")               \
  WINDOW(LoadGameWin, "继续征途")               \
  WINDOW(GameLoginWin, "账号登录")              \
  WINDOW(ShowPermissionWin, "权限说明") \
  WINDOW(GameNoticeWin, "账号公告")             \
  /* end of the list */
// clang-format on

enum class ToCome {
#define WINDOW(name, title) name,
  WINDOWS_TO_COME(WINDOW)
#undef WINDOW
};

void notYet(ToCome window);
