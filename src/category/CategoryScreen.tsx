/*
 * Shows the page of one category: a header, controls to sort and filter, and the mini-apps in a
 * virtualized list. The page holds the choice of sort and filter; the controls and the empty state
 * change it, and the list's items are derived from it together with plays and favourites. The
 * scroll offset is a shared value, written by the list's handler and handed to the status bar, the
 * header and the top bar.
 */
import { BlurTargetView } from 'expo-blur';
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appsIn, CATEGORY_BY_ID, hasTag } from '@/catalog';
import type { CategoryInfo } from '@/catalog/types';
import { FilterChip, FilterStrip, filterLabel, LightStatusBar, TAGS, TileRow } from '@/catalog/views';
import { EmptyState, IconButton, layout, SectionHead, Segmented, useScreenBottomPad, useStats, useTheme } from '@/kit';
import { leave } from '@/kit/frame/leave';
import { CategoryHeader, TopBar } from './Header';
import { type CategoryItem, type Choice, categoryItems, type SortOrder } from './items';

/** Everything of one category. */
export function CategoryScreen({ id }: { id: string }) {
  // `id` is a plain string, so the lookup may find nothing. Testing it here, outside `Category`,
  // lets that component call its hooks unconditionally with a category at hand.
  const category = CATEGORY_BY_ID[id];
  return category ? <Category category={category} /> : <Missing />;
}

function Missing() {
  const theme = useTheme();
  return (
    <View role="main" style={[styles.fill, styles.missing, { backgroundColor: theme.bg }]}>
      <EmptyState title="This corner is empty" body="We couldn’t find that category." action={{ label: 'Go back', onPress: leave }} />
    </View>
  );
}

function Category({ category }: { category: CategoryInfo }) {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  const bottomPad = useScreenBottomPad();
  // 38% of the window's height, held between 260 and 360: a window 800 high gives 304, one of 600
  // is raised from 228 to 260, and one of 1000 is lowered from 380 to 360.
  const headerHeight = Math.round(Math.min(360, Math.max(260, 0.38 * useWindowDimensions().height)));
  // Plays and favourites are selected one by one, since a selector that built an object of both
  // would return a new value each time it ran.
  const plays = useStats((s) => s.plays);
  const favorites = useStats((s) => s.favorites);
  const [choice, setChoice] = useState<Choice>({ sort: 'featured' });
  // The object around `plays` and `favorites` is new at each render, so the dependencies name its
  // two parts instead.
  const items = useMemo(() => categoryItems(category.id, choice, { plays, favorites }), [category, choice, plays, favorites]);

  // What the top bar blurs. The bar stands beside this view and not within it, so it does not
  // become part of its own blur.
  const page = useRef<View>(null);
  const scrollY = useSharedValue(0);
  // Runs on the UI thread and writes only the shared value, so scrolling causes no React render of
  // the page.
  const onScroll = useAnimatedScrollHandler((event) => {
    scrollY.value = event.contentOffset.y;
  });

  return (
    <View role="main" style={[styles.fill, { backgroundColor: theme.bg }]}>
      <LightStatusBar scrollY={scrollY} until={0.6 * headerHeight} />
      {/* Before the page, or a screen reader would find it after forty mini-apps. */}
      <IconButton
        icon="chevron-left"
        label="Back"
        size={36}
        glyph={22}
        color="#FFFFFF"
        bg="rgba(8,10,8,0.42)"
        onPress={leave}
        style={[styles.back, { top: insets.top + 8 }]}
      />
      <BlurTargetView ref={page} style={styles.fill}>
        <Animated.FlatList
          data={items}
          keyExtractor={(item) => item.key}
          renderItem={({ item, index }) => <Item item={item} first={index === 0} />}
          ListHeaderComponent={
            <>
              <CategoryHeader category={category} height={headerHeight} scrollY={scrollY} />
              <Controls category={category} choice={choice} onChange={setChoice} />
            </>
          }
          ListEmptyComponent={<Empty category={category} choice={choice} onShowAll={() => setChoice({ ...choice, filter: undefined })} />}
          onScroll={onScroll}
          scrollEventThrottle={16}
          initialNumToRender={4}
          contentContainerStyle={{ paddingBottom: bottomPad }}
          showsVerticalScrollIndicator={false}
        />
      </BlurTargetView>
      <TopBar title={category.title} headerHeight={headerHeight} scrollY={scrollY} blurTarget={page} />
    </View>
  );
}

const SORTS: { value: SortOrder; label: string }[] = [
  { value: 'featured', label: 'Featured' },
  { value: 'az', label: 'A–Z' },
  { value: 'played', label: 'Most played' },
];

function Controls({ category, choice, onChange }: { category: CategoryInfo; choice: Choice; onChange: (choice: Choice) => void }) {
  const apps = appsIn(category.id);
  // With no mini-apps in the category there is nothing to sort or narrow, so the controls are left
  // out.
  if (!apps.length) return null;
  // Tags are offered if a mini-app of the whole category has them, not of the narrowed list;
  // otherwise chips would vanish once a filter was chosen. Favourites are offered even when there
  // are none, and `Empty` has words for that.
  const offered = ['favorites' as const, ...TAGS.filter((tag) => apps.some((app) => hasTag(app, tag)))];
  // Each change copies the old choice first, so a new sort keeps the filter and a new filter keeps
  // the sort.
  return (
    <View style={styles.controls}>
      <Segmented options={SORTS} value={choice.sort} onChange={(sort) => onChange({ ...choice, sort })} style={styles.sorts} />
      <FilterStrip>
        <FilterChip label="All" selected={!choice.filter} onPress={() => onChange({ ...choice, filter: undefined })} />
        {offered.map((filter) => {
          // A second tap on the chosen chip clears the filter, just as "All" does.
          const selected = filter === choice.filter;
          return (
            <FilterChip
              key={filter}
              label={filterLabel(filter)}
              selected={selected}
              onPress={() => onChange({ ...choice, filter: selected ? undefined : filter })}
            />
          );
        })}
      </FilterStrip>
    </View>
  );
}

/**
 * There are two kinds of first: `item.first` comes with a row and decides the gap above it, while
 * `first` is the place in the whole list and spares an opening heading the section gap.
 */
function Item({ item, first }: { item: CategoryItem; first: boolean }) {
  if (item.kind === 'row') return <TileRow apps={item.apps} first={item.first} />;
  return <SectionHead title={item.title} style={!first && styles.nextHead} />;
}

function Empty({ category, choice, onShowAll }: { category: CategoryInfo; choice: Choice; onShowAll: () => void }) {
  // An empty list without a filter means that there is nothing to show at all, so no button is
  // offered. With a filter set, "Show all" clears it and leaves the sort as it was.
  if (!choice.filter) {
    return (
      <EmptyState title="Growing quietly" body={`New ${category.title.toLowerCase()} apps are on their way.`} style={styles.growing} />
    );
  }
  const action = { label: 'Show all', onPress: onShowAll };
  return choice.filter === 'favorites' ? (
    <EmptyState title="Nothing saved yet" body="Tap the heart inside any app to keep it here." action={action} />
  ) : (
    <EmptyState title="Nothing with that tag" body="Try another filter." action={action} />
  );
}

/**
 * `back` needs its `zIndex`: the button comes before the page and the top bar in the tree and
 * would otherwise be painted beneath them.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  missing: { justifyContent: 'center' },
  controls: { gap: 12, marginTop: 16, marginBottom: 20 },
  sorts: { marginHorizontal: layout.gutter },
  nextHead: { marginTop: layout.section },
  growing: { marginTop: 16 },
  back: { position: 'absolute', left: layout.gutter, zIndex: 1 },
});
