/*
 * Shows the catalog as one virtualised list whose items exploreItems works out from the filters
 * and the favourites. ExploreScreen holds the filters; the header above the list reads them and
 * sends back partial changes, which lead to new items. An item is drawn by its kind: a category
 * with its strip of tiles, a row of found apps, or a message that nothing was found. Words that
 * sound like danger bring up a help card between the chips and the results.
 */
import { useLocalSearchParams } from 'expo-router';
import { memo, useEffect, useMemo, useRef } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { APP_BY_ID, appsIn, CATEGORIES, IN_DANGER, soundsLikeDanger } from '@/catalog';
import type { CategoryInfo } from '@/catalog/types';
import { AppListRow, CategoryBanner, FilterChip, FilterStrip, filterLabel, isAppFilter, TileRow, TileStrip } from '@/catalog/views';
import { EmptyState, Group, layout, ScreenTitle, space, T, useBottomPad, useStats, useTheme, useTopPad } from '@/kit';
import { SearchField } from '@/kit/controls/SearchField';
import {
  type ExploreItem,
  type ExploreParams,
  exploreItems,
  FIRST_HELP,
  type Filters,
  isFiltering,
  NO_FILTERS,
  useFilters,
} from './filters';

/** The whole catalog: category after category, or what the user looks for. */
export function ExploreScreen() {
  const theme = useTheme();
  const topPad = useTopPad();
  const bottomPad = useBottomPad();
  const favorites = useStats((s) => s.favorites);
  const asked = useLocalSearchParams<ExploreParams>();
  const [filters, change] = useFilters(asked);
  // Without any filter exploreItems returns the same constant array, so saving a favourite then
  // leaves the data of the list untouched.
  const items = useMemo(() => exploreItems(filters, favorites), [filters, favorites]);
  // Clears the query, the category and the filter together; the empty states offer it as their way
  // out.
  const showAll = () => change(NO_FILTERS);

  // Whoever is sent here sees what was asked for from its beginning, however far down they had been.
  const list = useRef<FlatList<ExploreItem>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each `n` asks anew
  useEffect(() => {
    // The same check as in useFilters, so a link with an unknown filter moves neither the choice
    // nor the list. It jumps without animation, and the `?.` covers a list that is not mounted.
    if (isAppFilter(asked.filter)) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [asked.n, asked.filter]);

  // The header is passed as an element, not as an inline component: a new component type on each
  // render would remount it, and the search field would lose its focus while somebody types. With
  // "handled", a tap on a tile works at once while the keyboard is open instead of only closing
  // it.
  return (
    <View role="main" style={[styles.fill, { backgroundColor: theme.bg }]}>
      <FlatList
        ref={list}
        data={items}
        keyExtractor={(item) => item.key}
        renderItem={({ item, index }) =>
          item.kind === 'empty' ? (
            <NothingFound filters={filters} favorites={favorites} onShowAll={showAll} />
          ) : (
            <Item item={item} first={index === 0} />
          )
        }
        ListHeaderComponent={<Header filters={filters} onChange={change} />}
        initialNumToRender={4}
        maxToRenderPerBatch={isFiltering(filters) ? 4 : 1} // a category brings a whole rail
        contentContainerStyle={{ paddingTop: topPad, paddingBottom: bottomPad }}
        showsVerticalScrollIndicator={false}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
      />
    </View>
  );
}

/**
 * Only the keys that change are passed. A key given as undefined clears that filter, a key left
 * out keeps its value.
 */
type ChangeFilters = (change: Partial<Filters>) => void;

/**
 * The chip of the filter somebody was sent here with stands first and only while it is set; once
 * tapped away, nothing in this strip brings it back. "All" clears the category alone and keeps the
 * query and that filter. A category chip toggles: with "sleep" chosen, a tap on it gives
 * undefined, a tap on another one replaces it.
 */
function Header({ filters, onChange }: { filters: Filters; onChange: ChangeFilters }) {
  const { query, category, filter } = filters;
  return (
    <>
      <View style={styles.header}>
        <ScreenTitle title="Explore" />
        <SearchField
          value={query}
          onChange={(text) => onChange({ query: text })}
          label="Search apps"
          placeholder="Search apps, moods, sounds"
          clearSize={24}
          style={styles.search}
        />
        <FilterStrip>
          {filter && <FilterChip label={filterLabel(filter)} selected onPress={() => onChange({ filter: undefined })} />}
          <FilterChip label="All" selected={!category} onPress={() => onChange({ category: undefined })} />
          {CATEGORIES.map(({ id, title }) => (
            <FilterChip
              key={id}
              label={title}
              selected={id === category}
              onPress={() => onChange({ category: id === category ? undefined : id })}
            />
          ))}
        </FilterStrip>
      </View>
      {/* Always there: a screen reader speaks only what changes in it. */}
      <View accessibilityLiveRegion="polite">{soundsLikeDanger(query) && <FirstHelp />}</View>
    </>
  );
}

/**
 * The memo holds while `item` is the same object. Sections are built once and so are not drawn
 * again, whereas each new search makes new row objects. The empty kind is excluded by type because
 * it needs the filters, and renderItem deals with it before.
 */
const Item = memo(function Item({ item, first }: { item: Exclude<ExploreItem, { kind: 'empty' }>; first: boolean }) {
  return item.kind === 'row' ? <TileRow apps={item.apps} first={first} /> : <Section category={item.category} first={first} />;
});

/**
 * The banner gets its width as a number: the window less a gutter on both sides, so it follows a
 * rotation. A category without apps shows its banner alone. The first section has no top margin,
 * since the header already leaves room below itself.
 */
function Section({ category, first }: { category: CategoryInfo; first: boolean }) {
  const { width } = useWindowDimensions();
  const apps = appsIn(category.id);
  return (
    <View style={[styles.section, !first && styles.below]}>
      <CategoryBanner cat={category} width={width - 2 * layout.gutter} scaleTo={0.98} />
      {apps.length > 0 && <TileStrip apps={apps} />}
    </View>
  );
}

/** Stands above all results for somebody who may be in danger. */
function FirstHelp() {
  // If the catalog has no app with this id, the text still stands by itself.
  const app = APP_BY_ID[FIRST_HELP];
  return (
    <Group style={styles.firstHelp}>
      <T variant="bodyStrong" style={styles.inDanger}>
        {IN_DANGER}
      </T>
      {app && <AppListRow def={app} />}
    </Group>
  );
}

type NothingFoundProps = { filters: Filters; favorites: readonly string[]; onShowAll: () => void };

function NothingFound({ filters, favorites, onShowAll }: NothingFoundProps) {
  // True only if the empty favourites are the sole reason for the empty list. With a query such as
  // "moon" or a category set as well, the other message appears. The query is trimmed as in
  // isFiltering, so spaces do not count as a search.
  const nothingSaved = filters.filter === 'favorites' && !favorites.length && !filters.query.trim() && !filters.category;
  return nothingSaved ? (
    <EmptyState
      title="Nothing saved yet"
      body="Tap the heart inside any app to keep it here."
      action={{ label: 'Show everything', onPress: onShowAll }}
    />
  ) : (
    <EmptyState title="Nothing matches" body="Try another word." action={{ label: 'Clear search', onPress: onShowAll }} />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { gap: layout.headerGap, marginBottom: 24 },
  search: { paddingRight: 10 },
  section: { gap: layout.headerGap },
  firstHelp: { marginBottom: space.xl },
  inDanger: { padding: layout.cardPad },
  below: { marginTop: layout.section },
});
