/** What every screen may use. Everything else of the kit comes from its own file. */

export { ArtTile } from './ArtTile';
export { AreaProvider, MiniAppContext, useArea, useGodotStatus, useMiniApp } from './area';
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
} from './art';
export { Button, IconButton } from './Button';
export { Celebration } from './Celebration';
export { Chip, Segmented } from './choices';
export { dayKey } from './days';
export { bootGodot, deviceTier, drainInbox, GodotGame, resetGodotData } from './godot';
export { haptics } from './haptics';
export { EmptyState, ScreenTitle, SectionHead } from './headings';
export { Icon } from './Icon';
export { ACCESSORY_GAP, ACCESSORY_H, TAB_BAR_H, useBottomPad, useScreenBottomPad, useTabInset, useTopPad } from './insets';
export { MOODS, uid, useJournal } from './journal';
export { LevelGrid } from './LevelGrid';
export { Material, useMaterial } from './material';
export { BEAT_MUSIC, PRESET_MIXES, useMixer } from './mixer';
export { DUR, EASE_BREATH, EASE_DRAWER, EASE_IN_OUT, EASE_OUT, enterUp, fadeIn, fadeOut, SPRING_SETTLE, stagger } from './motion';
export { ProgressRing } from './ProgressRing';
export { ResultSheet } from './ResultSheet';
export { clamp, dailySeed, hashSeed, lerp, pick, randInt, randRange, rng, shuffle } from './random';
export { RevealLayer, useReveal } from './reveal';
export { Group, Row, useGroupItem } from './rows';
export { Sheet } from './Sheet';
export { Shell } from './Shell';
export { Slider } from './Slider';
export { clearPersistentCache, usePersistentState } from './savedState';
export { useSettings } from './settings';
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
} from './sound';
export { AMBIENT, INSTRUMENTS, SFX } from './sounds';
export { foregroundMs, setSessionFlush, streakFrom, useStats } from './stats';
export { T } from './T';
export { Tap, TapHighlight } from './Tap';
export { fonts, layout, palette, radius, SkinContext, space, themes, useAppTheme, useTheme } from './theme';
export { formatTime, useCountdown, useInterval, useStopwatch } from './time';
