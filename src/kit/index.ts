/** What every screen may use. Everything else of the kit comes from its own file. */

export { Material, useMaterial } from './canvas/material';
export { RevealLayer, useReveal } from './canvas/reveal';
export { ArtTile } from './controls/ArtTile';
export { Button, IconButton } from './controls/Button';
export { Celebration } from './controls/Celebration';
export { Chip, Segmented } from './controls/choices';
export { EmptyState, ScreenTitle, SectionHead } from './controls/headings';
export { Icon } from './controls/Icon';
export { LevelGrid } from './controls/LevelGrid';
export { ProgressRing } from './controls/ProgressRing';
export { ResultSheet } from './controls/ResultSheet';
export { Group, Row, useGroupItem } from './controls/rows';
export { Sheet } from './controls/Sheet';
export { Slider } from './controls/Slider';
export { T } from './controls/T';
export { Tap, TapHighlight } from './controls/Tap';
export { AreaProvider, MiniAppContext, useArea, useGodotStatus, useMiniApp } from './frame/area';
export { ACCESSORY_GAP, ACCESSORY_H, TAB_BAR_H, useBottomPad, useScreenBottomPad, useTabInset, useTopPad } from './frame/insets';
export { Shell } from './frame/Shell';
export { bootGodot, deviceTier, drainInbox, GodotGame, resetGodotData } from './godot';
export {
  appArt,
  categoryArt,
  heroes,
  heroForNow,
  SCENE_IDS,
  SCENE_LIST,
  SCENE_TITLES,
  sceneArt,
  scenes,
  textureArt,
  thumb,
} from './look/art';
export { DUR, EASE_BREATH, EASE_DRAWER, EASE_IN_OUT, EASE_OUT, enterUp, fadeIn, fadeOut, SPRING_SETTLE, stagger } from './look/motion';
export { fonts, layout, palette, radius, SkinContext, space, themes, useAppTheme, useTheme } from './look/theme';
export { MOODS, uid, useJournal } from './memory/journal';
export { clearPersistentCache, usePersistentState } from './memory/savedState';
export { useSettings } from './memory/settings';
export { foregroundMs, setSessionFlush, streakFrom, useStats } from './memory/stats';
export { clamp, dailySeed, hashSeed, lerp, pick, randInt, randRange, rng, shuffle } from './numbers/random';
export { AMBIENT, INSTRUMENTS, SFX } from './sound/files';
export { BEAT_MUSIC, PRESET_MIXES, useMixer } from './sound/mixer';
export {
  createLoop,
  fadeVolume,
  initAudio,
  playNote,
  playSound,
  preloadSounds,
  releaseSounds,
  setBackgroundAudio,
  useAmbient,
  useSounds,
} from './sound/sound';
export { dayKey } from './time/days';
export { formatTime, useCountdown, useInterval, useStopwatch } from './time/timers';
export { haptics } from './touch/haptics';
