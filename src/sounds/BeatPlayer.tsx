/*
 * Draws one beat as a full-screen modal, with its artwork, title, sleep timer, volumes and
 * transport, and below them a row for each of the other sounds. The parent owns which beat is
 * shown: the player only asks for another through `onBeat` and waits for the new prop. Volumes and
 * the playing flag live in the mixer store, which the parts read for themselves, so they need no
 * props for them. Sliders report while they are dragged and once more on release, and the changes
 * reach the store through throttled or final calls.
 */
import type { ReactNode } from 'react';
import { Modal, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BEAT_MUSIC, fonts, formatTime, Icon, IconButton, radius, Slider, T, Tap, useMixer, useSettings, useTheme } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { alpha } from '@/kit/numbers/colour';
import { GROUP_OF, GROUPS, isBeat, SOUND, SUBTITLE, throttled } from '@/kit/sound/mix';
import { screenChanges } from '@/kit/touch/secondTap';
import { dragVolume, setSound, switchSound, togglePlaying } from './mixing';
import { Visualizer } from './Visualizer';

/**
 * The order in which the previous and next buttons step, taken from the order of the groups.
 */
const BEATS: string[] = GROUPS.flatMap(({ ids }) => ids).filter(isBeat);

/** What people most like to hear with a beat, then the rest. */
const FAVOURITES = [
  'rain',
  'fire',
  'ocean',
  'thunderstorm',
  'forest-birds',
  'heavy-rain',
  'stream',
  'waterfall',
  'rain-roof',
  'night-crickets',
  'wind',
];
/**
 * A Set keeps the first place of a repeated value, so the favourites lead in their own order and
 * do not come again with the rest. If the groups held wind, snow and rain, the list would still
 * open with rain, and snow would come after the last favourite. Each id here needs an entry in
 * both `SOUND` and `GROUP_OF`, since its row destructures them and would throw without one.
 */
const SOUNDS = [...new Set([...FAVOURITES, ...GROUPS.flatMap(({ ids }) => ids).filter((id) => !isBeat(id))])];

/**
 * Where a slider stands while its sound is off, and also the volume that a row's switch passes on.
 * Both use this one value so that the slider and the switch agree.
 */
const NEW_VOLUME = 0.5;

export type BeatPlayerProps = {
  /** Absent while the player is closed. */
  beat?: string;
  /**
   * Called by the previous and next buttons. The old beat stays on the screen until the parent
   * passes the new one as `beat`.
   */
  onBeat: (beat: string) => void;
  onClose: () => void;
  onTimer: () => void;
  /** Milliseconds left on the sleep timer; 0 without one. */
  remaining: number;
  /** Drawn above the player. */
  children?: ReactNode;
};

/** One binaural beat over the whole screen, and the sounds around it. */
export function BeatPlayer({ beat: open, onBeat, onClose, onTimer, remaining, children }: BeatPlayerProps) {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  // `visible` follows `open`, but the content is drawn from the lasting value. Drawn from `open`,
  // it would be gone at the moment of closing, and the modal would have nothing to slide away. The
  // hooks stand above the early return because React needs them in the same order at every render.
  const beat = useLasting(open);
  if (!beat) return null;
  // Steps round the ends of the list. The length is added because `%` keeps the sign in
  // JavaScript: with 5 beats, going back from index 0 gives (0 - 1 + 5) % 5 = 4, where -1 % 5
  // would give -1 and no beat at all. Going on from index 4 gives (4 + 1 + 5) % 5 = 0.
  const neighbour = (step: number) => onBeat(BEATS[(BEATS.indexOf(beat) + step + BEATS.length) % BEATS.length]);
  return (
    <Modal visible={open !== undefined} animationType="slide" statusBarTranslucent navigationBarTranslucent onRequestClose={onClose}>
      <GestureHandlerRootView style={{ flex: 1, backgroundColor: theme.bg }}>
        <ScrollView
          showsVerticalScrollIndicator={false}
          style={styles.page}
          contentContainerStyle={{ paddingTop: insets.top + 8, paddingBottom: insets.bottom + 32, paddingHorizontal: 20 }}
        >
          <Header onClose={onClose} />
          <Art beat={beat} />
          <Title beat={beat} remaining={remaining} onTimer={onTimer} />
          <Volumes beat={beat} />
          <Transport onPrevious={() => neighbour(-1)} onNext={() => neighbour(1)} />
          <View style={styles.sounds}>
            {SOUNDS.map((id) => (
              <SoundRow key={id} id={id} />
            ))}
          </View>
        </ScrollView>
        {children}
      </GestureHandlerRootView>
    </Modal>
  );
}

function Header({ onClose }: { onClose: () => void }) {
  // Only the button comes through here. The system's back action reaches `onClose` directly
  // through `onRequestClose`, so a step added here does not run for it.
  const close = () => {
    screenChanges();
    onClose();
  };
  return (
    <View style={styles.header}>
      <IconButton icon="chevron-down" size={44} label="Close player" onPress={close} />
      <T dim center size={16} accessibilityRole="header" style={styles.headerTitle}>
        Binaural Beats
      </T>
      <View style={styles.headerSpace} />
    </View>
  );
}

function Art({ beat }: { beat: string }) {
  const theme = useTheme();
  const { width } = useWindowDimensions();
  const playing = useMixer((s) => s.playing);
  const still = useSettings((s) => s.reduceMotion);
  // The page has a padding of 20 on either side, hence 40; the two numbers have to change
  // together. A window 375 wide gives a square of 335, and one 430 wide stops at 340.
  const side = Math.min(width - 40, 340);
  const { color } = GROUP_OF[beat];
  return (
    <View style={[styles.art, { width: side, height: side, borderColor: theme.line }]}>
      <Visualizer
        width={side}
        height={side}
        playing={playing}
        colors={[color]}
        bg={alpha(color, 0.14)}
        ink={theme.textFaint}
        still={still}
      />
      <View style={styles.discPlace}>
        <View style={[styles.disc, { backgroundColor: alpha(color, 0.22) }]}>
          <Icon name={SOUND[beat].icon} size={64} color={color} />
        </View>
      </View>
    </View>
  );
}

/**
 * The empty view in front is as wide as the timer button behind, which keeps the words in the
 * middle of the row.
 */
function Title({ beat, remaining, onTimer }: { beat: string; remaining: number; onTimer: () => void }) {
  const theme = useTheme();
  // 0 stands for no timer, so the time left is drawn only above it, and the icon and its colour
  // change with it.
  const running = remaining > 0;
  return (
    <View style={styles.title}>
      <View style={styles.timer} />
      <View style={styles.titleWords}>
        <T variant="title" center numberOfLines={1}>
          {SOUND[beat].label}
        </T>
        <T dim center>
          {SUBTITLE[beat]}
        </T>
      </View>
      <Tap onPress={onTimer} hitSlop={8} accessibilityRole="button" accessibilityLabel="Sleep timer" style={styles.timer}>
        <Icon name={running ? 'timer-sand' : 'timer-outline'} size={30} color={running ? theme.accent : theme.text} />
        {running ? (
          <T color={theme.accent} style={styles.timeLeft}>
            {formatTime(remaining)}
          </T>
        ) : null}
      </Tap>
    </View>
  );
}

function Volumes({ beat }: { beat: string }) {
  const theme = useTheme();
  // Undefined when the beat is not among the layers; its slider then rests at `NEW_VOLUME`.
  const volume = useMixer((s) => s.layers[beat]);
  // One music volume serves every beat, so a change made under one beat also holds for the next.
  // Its slider appears only for a beat with an entry in `BEAT_MUSIC`.
  const music = useMixer((s) => s.music);
  return (
    <View style={styles.volumes}>
      <SliderRow
        icon="volume-high"
        label="Beat"
        color={theme.accent}
        value={volume ?? NEW_VOLUME}
        onChange={(value, final) => dragVolume(beat, value, final)}
      />
      {beat in BEAT_MUSIC ? (
        <SliderRow
          icon="music-note"
          label="Music"
          color={theme.accent}
          value={music}
          onChange={(value, final) => throttled('music', () => useMixer.getState().setMusic(value), final)}
        />
      ) : null}
    </View>
  );
}

/**
 * `final` is false for each move of a drag and true for the release. Owners pass it on to the
 * throttling, which can thin out the moves but has to know which value is the last.
 */
type SliderRowProps = { icon: string; label: string; color: string; value: number; onChange: (value: number, final: boolean) => void };

function SliderRow({ icon, label, color, value, onChange }: SliderRowProps) {
  return (
    <View style={styles.sliderRow}>
      <Icon name={icon} size={26} />
      <Slider
        label={`${label} volume`}
        value={value}
        color={color}
        onChange={(next) => onChange(next, false)}
        onEnd={(next) => onChange(next, true)}
        style={styles.slider}
      />
    </View>
  );
}

function Transport({ onPrevious, onNext }: { onPrevious: () => void; onNext: () => void }) {
  const theme = useTheme();
  // The flag belongs to the mixer and not to the beat on show, so the button keeps its state when
  // the player steps to a neighbour.
  const playing = useMixer((s) => s.playing);
  return (
    <View style={styles.transport}>
      <IconButton icon="skip-previous" size={56} label="Previous beat" onPress={onPrevious} />
      <Tap
        haptic="medium"
        onPress={togglePlaying}
        accessibilityRole="button"
        accessibilityLabel={playing ? 'Pause' : 'Play'}
        style={[styles.play, { backgroundColor: theme.accent }]}
      >
        <Icon name={playing ? 'pause' : 'play'} size={40} color={theme.onAccent} />
      </Tap>
      <IconButton icon="skip-next" size={56} label="Next beat" onPress={onNext} />
    </View>
  );
}

/**
 * One sound as a slider and a switch. Moves of the slider are throttled under the sound's own id,
 * apart from those of other sounds, while the release calls `setSound` directly so that the last
 * value is not held back. The slider works while the sound is off too, and passes its value on in
 * the same way.
 */
function SoundRow({ id }: { id: string }) {
  const theme = useTheme();
  // Each row selects just its own layer, so a drag on one slider gives the other rows no reason to
  // render again.
  const volume = useMixer((s) => s.layers[id]);
  // A missing layer means off. A volume of 0 is still a layer, so testing for a truthy value would
  // show a silent sound as switched off.
  const on = volume !== undefined;
  const { label, icon } = SOUND[id];
  const { color } = GROUP_OF[id];
  return (
    <View
      style={[
        styles.sound,
        on
          ? { backgroundColor: alpha(color, 0.16), borderColor: alpha(color, 0.6) }
          : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      <View style={styles.soundLabel}>
        <Icon name={icon} size={24} color={on ? color : theme.text} />
        <T dim={!on} center numberOfLines={1} adjustsFontSizeToFit style={styles.soundName}>
          {label}
        </T>
      </View>
      <Slider
        label={`${label} volume`}
        value={volume ?? NEW_VOLUME}
        color={color}
        onChange={(value) => throttled(id, () => setSound(id, value))}
        onEnd={(value) => setSound(id, value)}
        style={styles.slider}
      />
      <Tap
        haptic={false}
        onPress={() => switchSound(id, NEW_VOLUME)}
        accessibilityRole="switch"
        accessibilityState={{ checked: on }}
        accessibilityLabel={label}
        style={[styles.soundSwitch, { backgroundColor: on ? color : theme.surface2 }]}
      >
        <Icon name={on ? 'pause' : 'play'} size={26} color={on ? theme.onAccent : theme.text} />
      </Tap>
    </View>
  );
}

/**
 * Some sizes depend on each other. `headerSpace` is as wide as the close button, 44, so that the
 * header's title stays centred. `soundName` is 88 wide with margins of -8, so it takes 88 - 16 =
 * 72, the width of `soundLabel`: a long name may reach 8 into the row's padding of 14 without
 * pushing the slider. `disc` is round because its radius is half of 132.
 */
const styles = StyleSheet.create({
  page: { outlineStyle: 'solid', outlineWidth: 0 }, // a browser gives it the focus as the player opens
  header: { flexDirection: 'row', alignItems: 'center' },
  headerTitle: { flex: 1, fontFamily: fonts.semibold },
  headerSpace: { width: 44 },
  art: { alignSelf: 'center', marginTop: 16, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  discPlace: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  disc: { width: 132, height: 132, borderRadius: 66, alignItems: 'center', justifyContent: 'center' },
  title: { flexDirection: 'row', alignItems: 'center', marginTop: 24 },
  titleWords: { flex: 1 },
  timer: { width: 52, alignItems: 'center' },
  timeLeft: { fontFamily: fonts.bold, fontSize: 11, lineHeight: 14, fontVariant: ['tabular-nums'] },
  volumes: { marginTop: 16, paddingHorizontal: 16, gap: 4 },
  sliderRow: { flexDirection: 'row', alignItems: 'center', height: 52 },
  slider: { flex: 1, marginHorizontal: 11 },
  transport: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 24, marginVertical: 24 },
  play: { width: 80, height: 80, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  sounds: { gap: 8 },
  sound: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 84,
    paddingHorizontal: 14,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  soundLabel: { width: 72, alignItems: 'center', gap: 4 },
  soundName: { width: 88, maxWidth: 88, marginHorizontal: -8, fontFamily: fonts.bold, fontSize: 12, lineHeight: 16 },
  soundSwitch: { width: 56, height: 56, borderRadius: radius.sm, alignItems: 'center', justifyContent: 'center' },
});
