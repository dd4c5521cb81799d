/*
 * Renders the catalog's views under one another with fixed sample props, so that they can be seen
 * together. Real mini-apps and categories feed them, while "See all" and the first two chips do
 * nothing when pressed. The last chip does act: it writes a mix to the shared mixer store for the
 * mini player at the foot.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Group, layout, MOODS, space, T, useMixer } from '@/kit';
import { MiniPlayer } from '@/tabs/MiniPlayer';
import { appsIn } from '../apps';
import { CATEGORIES } from '../categories';
import { AppArt } from './AppArt';
import { CategoryBanner, CategoryTile } from './categories';
import { FilterChip, FilterStrip } from './filters';
import { HeartButton } from './HeartButton';
import { MoodFace } from './MoodFace';
import { Rail } from './rails';
import { AppListRow, AppRow } from './rows';

/**
 * Runs once, when the module loads, and takes the first three mini-apps of the category. The
 * samples read fields such as `id` from them without a check, so the category has to hold at least
 * three.
 */
const [soap, sand, fruit] = appsIn('satisfying');
/** Ids without a picture: each draws another motif. */
const DRAWN = ['tide', 'fern', 'moss', 'six', 'one'];

/** The views of the catalog, those that no screen shows yet included. */
export function CatalogViews() {
  // Categories are picked by position, and index 9 needs a list of at least ten. The counts 44 and
  // 11 are plain sample numbers, not taken from the catalog. The rows are given no `onPress`, so a
  // tap on one really opens its mini-app.
  return (
    <View style={styles.section}>
      <Rail title="A rail" apps={appsIn('sleep')} onSeeAll={() => {}} />
      <Line>
        {DRAWN.map((id) => (
          <AppArt key={id} id={id} colors={['#FFB59E', '#B98CF0']} icon="leaf" width={110} height={92} />
        ))}
      </Line>
      <Group>
        <AppListRow def={soap} />
        <AppListRow def={sand} subtitle="Played 3 times" value="12 min" />
      </Group>
      <View style={styles.inset}>
        <AppRow def={soap} />
        <AppRow def={fruit} meta="In a flat list" flat divider right={<T faint>12 min</T>} />
      </View>
      <View style={styles.inset}>
        <CategoryBanner cat={CATEGORIES[0]} width={320} count={44} />
        <CategoryTile cat={CATEGORIES[9]} width={160} height={96} count={11} />
      </View>
      <Line>
        <HeartButton id={fruit.id} size={48} />
        {MOODS.map(({ level }) => (
          <MoodFace key={level} level={level} />
        ))}
      </Line>
      <FilterStrip>
        <FilterChip label="All" selected onPress={() => {}} />
        <FilterChip label="Quick" selected={false} onPress={() => {}} />
      </FilterStrip>
      <FilterStrip>
        <FilterChip label="Start a mix for the mini player" selected={false} onPress={() => useMixer.getState().setMix({ rain: 0.5 })} />
      </FilterStrip>
      <MiniPlayer />
    </View>
  );
}

/**
 * Scrolls sideways because the samples can be wider than a phone: five pictures of 110 take 550
 * before the gaps between them are added.
 */
function Line({ children }: { children: ReactNode }) {
  return (
    <ScrollView horizontal contentContainerStyle={styles.line}>
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xl },
  inset: { paddingHorizontal: layout.gutter, gap: space.sm },
  line: { paddingHorizontal: layout.gutter, gap: space.sm },
});
