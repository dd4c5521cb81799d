import * as kit from './index';

const PUBLIC = `
  useSettings
  useStats dayKey foregroundMs streakFrom setSessionFlush
  useJournal MOODS uid
  usePersistentState clearPersistentCache
  rng hashSeed dailySeed randInt randRange pick shuffle clamp lerp
  themes SkinContext useTheme useAppTheme space layout radius fonts palette TAB_BAR_H ACCESSORY_H ACCESSORY_GAP useTabInset useBottomPad useScreenBottomPad useTopPad EASE_OUT EASE_IN_OUT EASE_DRAWER EASE_BREATH DUR SPRING_SETTLE enterUp stagger fadeIn fadeOut
  Shell
  MiniAppContext useMiniApp AreaProvider useArea useGodotStatus
  GodotGame bootGodot drainInbox deviceTier resetGodotData
  scenes SCENE_IDS SCENE_TITLES categoryArt heroes heroForNow appArt sceneArt textureArt SCENE_LIST thumb
  AMBIENT SFX INSTRUMENTS
  playNote initAudio setBackgroundAudio preloadSounds playSound releaseSounds useSounds fadeVolume createLoop useAmbient
  useMixer PRESET_MIXES BEAT_MUSIC
  RevealLayer useReveal
  Material useMaterial
  T Icon Button IconButton
  Sheet
  formatTime useInterval useStopwatch useCountdown
  Segmented Chip Slider
  haptics Tap TapHighlight
  Celebration ResultSheet
  Group useGroupItem Row ScreenTitle SectionHead ArtTile EmptyState
  LevelGrid ProgressRing
`;

// Whatever else a screen needs comes from the kit file that it belongs to, so that the list stays one that can be known by heart.
test('the kit offers these names and no others', () => {
  expect(Object.keys(kit).sort()).toEqual(PUBLIC.trim().split(/\s+/).sort());
});
