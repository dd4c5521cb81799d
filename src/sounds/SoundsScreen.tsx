import { useLocalSearchParams } from 'expo-router';
import { memo, useCallback, useEffect, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { LayoutAnimationConfig } from 'react-native-reanimated';
import {
  enterUp,
  fadeOut,
  haptics,
  Icon,
  layout,
  PRESET_MIXES,
  radius,
  ScreenTitle,
  SectionHead,
  T,
  useBottomPad,
  useInterval,
  useMixer,
  usePersistentState,
  useSettings,
  useSounds,
  useTabInset,
  useTheme,
  useTopPad,
} from '@/kit';
import { maybe, within } from '@/kit/memory/likeness';
import { GROUPS, isBeat, layerIds, mixColors, SOUND, type SoundGroup, sameMix } from '@/kit/sound/mix';
import { BeatPlayer } from './BeatPlayer';
import { MixesSheet } from './MixesSheet';
import { MixTile } from './MixTile';
import { askToDelete, dragVolume, pickBeat, TOGGLE_SOUNDS, tapMix, toggleSound } from './mixing';
import { NowPlayingBar } from './NowPlayingBar';
import { SoundTile } from './SoundTile';
import { TimerSheet } from './TimerSheet';
import { Visualizer } from './Visualizer';

const SCREEN_SOUNDS = [...TOGGLE_SOUNDS, 'chime-high'];
const isMinutes = maybe(within(0, 1440));
const NOTICE_MS = 3800;
const WAVES_H = 132;

/** The face of the mixer. */
export function SoundsScreen() {
  useSounds(SCREEN_SOUNDS);
  const [sheet, setSheet] = useState<'timer' | 'mixes'>();
  const [beat, setBeat] = useOpenBeat();
  const timer = useSleepTimer();
  const { notice, tellFull } = useNotice();
  const [topPad, bottomPad] = [useTopPad(), useBottomPad()];

  const openMixes = useCallback(() => setSheet('mixes'), []);
  const openTimer = () => {
    timer.look();
    setSheet('timer');
  };
  const playBeat = useCallback(
    (id: string) => {
      pickBeat(id);
      setBeat(id);
    },
    [setBeat],
  );
  const toggle = useCallback(
    (id: string) => {
      if (isBeat(id)) {
        haptics.light();
        playBeat(id);
      } else if (!toggleSound(id)) tellFull(id);
    },
    [playBeat, tellFull],
  );

  const timerSheet = (
    <TimerSheet
      visible={sheet === 'timer'}
      onClose={() => setSheet(undefined)}
      remaining={timer.remaining}
      total={timer.total}
      onPick={(minutes) => {
        timer.start(minutes);
        setSheet(undefined);
      }}
    />
  );

  return (
    <View role="main" style={styles.fill}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={{ paddingTop: topPad, paddingBottom: bottomPad }}>
        <LayoutAnimationConfig skipEntering>
          <ScreenTitle title="Sounds" action={{ icon: 'bookmark-multiple-outline', label: 'Your saved mixes', onPress: openMixes }} />
          <Waves />
          <NowPlayingBar remaining={timer.remaining} onTimer={openTimer} onSave={openMixes} style={styles.bar} />
          <SavedMixes onManage={openMixes} />
          <Presets />
          {GROUPS.map((group) => (
            <Sounds key={group.id} group={group} onToggle={toggle} />
          ))}
        </LayoutAnimationConfig>
      </ScrollView>
      {notice ? <Notice key={notice.id} text={notice.text} /> : null}
      {beat ? null : timerSheet}
      <MixesSheet visible={sheet === 'mixes'} onClose={() => setSheet(undefined)} />
      <BeatPlayer beat={beat} onBeat={playBeat} onClose={() => setBeat(undefined)} onTimer={openTimer} remaining={timer.remaining}>
        {beat ? timerSheet : null}
      </BeatPlayer>
    </View>
  );
}

/** The beat whose player is open. A link opens it on the beat of the mix: a new `open` each time. */
function useOpenBeat() {
  const { open } = useLocalSearchParams<{ open?: string }>();
  const [lastOpen, setLastOpen] = useState<string>();
  const [beat, setBeat] = useState<string>();
  if (open && open !== lastOpen) {
    setLastOpen(open);
    const playing = layerIds(useMixer.getState().layers).find(isBeat);
    if (playing) setBeat(playing);
  }
  return [beat, setBeat] as const;
}

function useSleepTimer() {
  const endsAt = useMixer((s) => s.timerEndsAt);
  const [total, setTotal] = usePersistentState<number | null>('sounds:timer-total', null, isMinutes);
  const [now, setNow] = useState(Date.now);
  const look = () => setNow(Date.now());
  useInterval(look, endsAt === null ? null : 1000);
  const remaining = endsAt === null ? 0 : Math.max(0, endsAt - now);
  return {
    remaining,
    total: remaining > 0 ? total : null,
    look,
    start(minutes: number | null) {
      useMixer.getState().setTimer(minutes);
      setTotal(minutes);
      look();
      haptics.selection();
    },
  };
}

function useNotice() {
  const [notice, setNotice] = useState<{ id: number; text: string }>();
  useEffect(() => {
    if (!notice) return;
    const timer = setTimeout(() => setNotice(undefined), NOTICE_MS);
    return () => clearTimeout(timer);
  }, [notice]);
  const tellFull = useCallback((id: string) => {
    const text = `Six layers is the sweet spot. Turn one off to add ${SOUND[id].label}.`;
    setNotice((shown) => ({ id: (shown?.id ?? 0) + 1, text }));
  }, []);
  return { notice, tellFull };
}

function Notice({ text }: { text: string }) {
  const theme = useTheme();
  const bottom = useTabInset() + 12;
  return (
    <Animated.View
      entering={enterUp()}
      exiting={fadeOut()}
      accessibilityLiveRegion="polite"
      style={[styles.notice, { bottom, backgroundColor: theme.surface3, borderColor: theme.line }]}
    >
      <Icon name="information-outline" size={20} color={theme.textDim} />
      <T variant="caption" style={styles.noticeText}>
        {text}
      </T>
    </Animated.View>
  );
}

const useContentWidth = () => useWindowDimensions().width - 2 * layout.gutter;

function Waves() {
  const theme = useTheme();
  const width = useContentWidth();
  const layers = useMixer((s) => s.layers);
  const playing = useMixer((s) => s.playing);
  const still = useSettings((s) => s.reduceMotion);
  const colors = useMemo(() => mixColors(layers), [layers]);
  return (
    <View style={[styles.waves, { width, backgroundColor: theme.surface }]}>
      <Visualizer
        width={width}
        height={WAVES_H}
        playing={playing && colors.length > 0}
        colors={colors}
        bg={theme.surface}
        ink={theme.textFaint}
        still={still}
      />
    </View>
  );
}

function SavedMixes({ onManage }: { onManage: () => void }) {
  const saved = useMixer((s) => s.savedMixes);
  if (saved.length === 0) return null;
  return (
    <View style={styles.section}>
      <SectionHead title="Your mixes" action={{ label: 'Manage', accessibilityLabel: 'Manage saved mixes', onPress: onManage }} />
      <MixRail mixes={saved} onLongPress={askToDelete} />
    </View>
  );
}

const Presets = memo(function Presets() {
  return (
    <View style={styles.section}>
      <SectionHead title="Presets" />
      <MixRail mixes={PRESET_MIXES} />
    </View>
  );
});

type Named = Pick<(typeof PRESET_MIXES)[number], 'name' | 'layers'>;

function MixRail({ mixes, onLongPress }: { mixes: Named[]; onLongPress?: (name: string) => void }) {
  const current = useMixer((s) => s.layers);
  const playing = useMixer((s) => s.playing);
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.rail}>
      {mixes.map(({ name, layers }) => (
        <MixTile
          key={name}
          name={name}
          layers={layers}
          active={sameMix(layers, current)}
          playing={playing}
          onPress={() => tapMix(layers)}
          onLongPress={onLongPress && (() => onLongPress(name))}
        />
      ))}
    </ScrollView>
  );
}

type SoundsProps = { group: SoundGroup; onToggle: (id: string) => void };

const Sounds = memo(function Sounds({ group, onToggle }: SoundsProps) {
  const on = useMixer((s) => group.ids.filter((id) => Object.hasOwn(s.layers, id)).length);
  return (
    <View style={styles.section}>
      <SectionHead
        title={group.title}
        trailing={
          on > 0 ? (
            <T variant="caption" dim>
              {on} on
            </T>
          ) : undefined
        }
      />
      <View style={styles.grid}>
        {group.ids.map((id) => (
          <Layer key={id} id={id} group={group} onToggle={onToggle} />
        ))}
      </View>
    </View>
  );
});

/** A tile that follows its own layer alone: a drag redraws one tile, not thirty. */
function Layer({ id, group, onToggle }: { id: string } & SoundsProps) {
  const width = (useContentWidth() - layout.gridGap) / 2;
  const volume = useMixer((s) => s.layers[id]);
  const toggle = useCallback(() => onToggle(id), [id, onToggle]);
  const drag = useCallback((value: number, final: boolean) => dragVolume(id, value, final), [id]);
  return <SoundTile sound={SOUND[id]} group={group} volume={volume} width={width} onToggle={toggle} onVolume={drag} />;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Its place is kept until the waves can be drawn: nothing may move away from a finger.
  waves: { alignSelf: 'center', height: WAVES_H, marginTop: 16, borderRadius: radius.md, overflow: 'hidden' },
  bar: { marginTop: 8, marginHorizontal: layout.gutter },
  section: { marginTop: layout.section },
  rail: { gap: 12, paddingHorizontal: layout.gutter },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: layout.gridGap, paddingHorizontal: layout.gutter },
  notice: {
    position: 'absolute',
    left: layout.gutter,
    right: layout.gutter,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 14,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    pointerEvents: 'none',
  },
  noticeText: { flex: 1 },
});
