/*
 * Lists the breathing patterns and shows the chosen one in place of the list. A tap on a row
 * stores the pattern's id and sets `open`, the state that decides which of the two is drawn.
 * `OpenPattern` hands the way back down through `PatternSwitch`, which `BreathApp` turns into its
 * "Patterns" button. Going back clears `open` but not the stored id, so the list returns with that
 * pattern in front.
 */
import { Suspense, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { APP_BY_ID } from '@/catalog';
import { screenOf } from '@/catalog/screens';
import type { CatalogEntry } from '@/catalog/types';
import { AppArt } from '@/catalog/views';
import { Icon, MiniAppContext, radius, Shell, space, T, Tap, usePersistentState, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { PatternSwitch } from '../host/BreathApp';

const HELP = 'Pick a breathing pattern. Inside a pattern, the list button at the top brings you back here.';

/**
 * Catalog ids, in the order of the rows. The pattern opened last is the one exception, as
 * `patternsAfter` moves it up.
 */
const PATTERNS = [
  'box-breathing',
  'relax-478',
  'physiological-sigh',
  'coherent-breathing',
  'sos-breath',
  'lotus-breath',
  'triangle-breath',
  'ocean-breath',
  'humming-bee',
  'alternate-nostril',
  'energize-breath',
  'sleep-breath',
  'custom-breath',
];

/** All patterns, the one opened last in front. */
function patternsAfter(last: string | null) {
  // An id that the catalog lacks becomes an empty array, which `flatMap` drops, so it leaves no
  // hole in the list.
  const patterns = PATTERNS.flatMap((id) => APP_BY_ID[id] ?? []);
  // With 'sos-breath' as the last one, it moves from fifth place to first and the others keep
  // their order. With null the first part is empty and nothing moves.
  return [...patterns.filter(({ id }) => id === last), ...patterns.filter(({ id }) => id !== last)];
}

export default function Breathe() {
  const [last, setLast] = usePersistentState<string | null>('breathe:last', null);
  const [open, setOpen] = useState<CatalogEntry>();
  // This return has to stay below both hooks, so that they run in the same order at every render.
  if (open) return <OpenPattern app={open} onBack={() => setOpen(undefined)} />;

  const openPattern = (app: CatalogEntry) => {
    setLast(app.id);
    setOpen(app);
  };
  return (
    <Shell scroll help={HELP}>
      <T dim>Choose a rhythm. Slow, even breaths are all it takes.</T>
      <View style={styles.list}>
        {patternsAfter(last).map((app) => (
          <PatternRow key={app.id} app={app} isLast={app.id === last} onPress={() => openPattern(app)} />
        ))}
      </View>
    </Shell>
  );
}

/** Shows a pattern in place: it is the current mini-app for all that is inside, while the visit stays the hub's. */
function OpenPattern({ app, onBack }: { app: CatalogEntry; onBack: () => void }) {
  const theme = useTheme();
  // The pattern's screen may suspend while it loads. Until then a plain view in the theme's
  // background colour fills the place.
  const Pattern = screenOf(app);
  return (
    <PatternSwitch.Provider value={onBack}>
      <MiniAppContext.Provider value={app}>
        <Suspense fallback={<View style={[styles.loading, { backgroundColor: theme.bg }]} />}>
          <Pattern />
        </Suspense>
      </MiniAppContext.Provider>
    </PatternSwitch.Provider>
  );
}

function PatternRow({ app, isLast, onPress }: { app: CatalogEntry; isLast: boolean; onPress: () => void }) {
  const theme = useTheme();
  // Large text lifts the limit of one line, so that titles and taglines wrap and are not cut off.
  const lines = useLargeText() ? undefined : 1;
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`${app.title}. ${app.tagline}`}
      style={[styles.row, { backgroundColor: theme.surface, borderColor: theme.line }]}
    >
      <AppArt {...app} width={52} />
      <View style={styles.words}>
        <T variant="heading" numberOfLines={lines}>
          {app.title}
        </T>
        <T variant="caption" dim numberOfLines={lines}>
          {isLast ? `Last time · ${app.tagline}` : app.tagline}
        </T>
      </View>
      <Icon name="chevron-right" size={20} color={theme.textDim} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
  },
  words: { flex: 1, gap: 2 },
  loading: { flex: 1 },
});
