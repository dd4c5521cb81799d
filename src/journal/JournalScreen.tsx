import { useFocusEffect } from 'expo-router';
import { useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, Keyboard, type LayoutChangeEvent, StyleSheet, type TextInput, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { APP_BY_ID } from '@/catalog';
import { FilterChip, FilterStrip } from '@/catalog/views';
import {
  EmptyState,
  fadeIn,
  fadeOut,
  IconButton,
  layout,
  ScreenTitle,
  SectionHead,
  T,
  Tap,
  useBottomPad,
  useJournal,
  useTheme,
  useTopPad,
} from '@/kit';
import { noonOf, useNow } from '@/kit/days';
import { AboveKeyboard } from '@/kit/keyboard';
import { useLasting } from '@/kit/Sheet';
import { useTimers } from '@/kit/time';
import { openApp } from '@/play/open';
import { DayGroup } from './DayGroup';
import { DetailSheet } from './DetailSheet';
import { dayKeys, longDate, startOfDay } from './dates';
import {
  buildItems,
  type DaySection,
  filterItems,
  type JournalItem,
  type JournalKind,
  KIND_ORDER,
  KINDS,
  type KindFilter,
  searchText,
  sectionsOf,
} from './items';
import { MoodSection } from './MoodSection';
import { SearchField } from './SearchField';
import { Totals, WhatHelped, Write } from './summaries';

/** All that the user has told the app about how they feel. */
export function JournalScreen() {
  const theme = useTheme();
  const [topPad, bottomPad] = [useTopPad(), useBottomPad()];
  const now = useClock();
  const today = startOfDay(now); // what is worded by the day need not change every minute
  // Ten years of entries take longer than a frame to sort and to draw: the tab opens at once, and they follow.
  const latest = useJournal();
  const journal = useDeferredValue(latest, NOTHING_READ);
  const { moods, gratitude, entries, thoughts, stressChecks, released } = journal;
  const items = useMemo(
    () => buildItems({ moods, gratitude, entries, thoughts, stressChecks }),
    [moods, gratitude, entries, thoughts, stressChecks],
  );
  const activeDays = useMemo(() => new Set(items.map(({ at }) => at).map(dayKeys())), [items]);
  const empty = items.length === 0 && released.length === 0;
  const opening = empty && journal !== latest;

  const [filters, setFilters] = useState(NO_FILTERS);
  const change = useCallback((changed: Partial<Filters>) => setFilters((filters) => ({ ...filters, ...changed })), []);
  // The field shows each letter at once; the list follows as soon as it can.
  const { kind, query, day } = useDeferredValue(filters);
  const sections = useMemo(() => sectionsOf(filterItems(items, kind, query, day), today), [items, kind, query, day, today]);

  useReadAhead(items, filters.searching);

  const [opened, open] = useState<JournalItem>();
  const close = useCallback(() => open(undefined), []);
  const renderDay = useCallback(({ item }: { item: DaySection }) => <DayGroup section={item} now={today} onOpen={open} />, [today]);

  const list = useRef<FlatList<DaySection>>(null);
  const entriesY = useRef(0);
  const timers = useTimers();
  const selectDay = useCallback(
    (day: string | undefined) => {
      change({ day });
      if (day) timers.after(80, () => list.current?.scrollToOffset({ offset: entriesY.current, animated: true }));
    },
    [change, timers],
  );

  return (
    <View style={[styles.fill, { backgroundColor: theme.bg }]}>
      <AboveKeyboard>
        <FlatList
          ref={list}
          data={sections}
          keyExtractor={({ key }) => key}
          renderItem={renderDay}
          initialNumToRender={6}
          windowSize={7}
          showsVerticalScrollIndicator={false}
          onScrollBeginDrag={Keyboard.dismiss} // "on-drag" would, in a browser, end the typing at each scroll of a list that grows shorter
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingTop: topPad, paddingBottom: bottomPad }}
          ListHeaderComponent={
            <>
              <ScreenTitle title="Journal" />
              <Write />
              {empty ? null : (
                <>
                  <MoodSection moods={moods} now={today} activeDays={activeDays} selected={filters.day} onSelect={selectDay} />
                  <WhatHelped moods={moods} now={now} />
                  <Totals {...{ gratitude, entries, thoughts, released, stressChecks }} now={today} onOpen={open} />
                  <EntriesHead
                    filters={filters}
                    onChange={change}
                    kinds={KIND_ORDER.filter((kind) => kind === filters.kind || journal[KINDS[kind].list].length > 0)}
                    onLayout={(event) => {
                      entriesY.current = event.nativeEvent.layout.y;
                    }}
                  />
                </>
              )}
            </>
          }
          ListEmptyComponent={opening ? null : <NoEntries empty={empty} filters={filters} onClear={() => change(NO_FILTERS)} />}
          ListFooterComponent={
            opening ? null : (
              <T variant="caption" faint center style={styles.footer}>
                Everything here stays on this device.
              </T>
            )
          }
        />
      </AboveKeyboard>
      <DetailSheet item={useLasting(opened)} visible={opened !== undefined} onClose={close} />
    </View>
  );
}

const NOTHING_READ = useJournal.getInitialState();

/** Reads everything for the search while the user reaches for the first letter, a little at a time. */
function useReadAhead(items: readonly JournalItem[], on = false) {
  useEffect(() => {
    if (!on) return;
    let next = 0;
    const timer = setInterval(() => {
      for (const end = Math.min(next + 500, items.length); next < end; next++) searchText(items[next]);
      if (next === items.length) clearInterval(timer);
    }, 10);
    return () => clearInterval(timer);
  }, [items, on]);
}

/** The time, renewed each minute and whenever the tab is looked at again. */
function useClock() {
  const minute = useNow();
  const [seen, setSeen] = useState(minute);
  useFocusEffect(useCallback(() => setSeen(new Date()), []));
  return Math.max(minute.getTime(), seen.getTime());
}

type Filters = { kind: KindFilter; query: string; day?: string /** Whether the search field is there. */; searching?: boolean };
const NO_FILTERS: Filters = { kind: 'all', query: '', day: undefined };

type EntriesHeadProps = {
  filters: Filters;
  onChange: (changed: Partial<Filters>) => void;
  kinds: readonly JournalKind[];
  onLayout: (event: LayoutChangeEvent) => void;
};

function EntriesHead({ filters: { kind, query, day, searching }, onChange, kinds, onLayout }: EntriesHeadProps) {
  const field = useRef<TextInput>(null);
  const timers = useTimers();
  const search = () => {
    onChange({ searching: true });
    timers.after(50, () => field.current?.focus());
  };
  return (
    <View onLayout={onLayout} style={styles.section}>
      <SectionHead
        title="Entries"
        trailing={
          searching ? (
            <IconButton
              icon="close"
              label="Close search"
              onPress={() => onChange({ searching: false, query: '' })}
              style={styles.searchButton}
            />
          ) : (
            <IconButton icon="magnify" label="Search your journal" onPress={search} style={styles.searchButton} />
          )
        }
      />
      {searching ? (
        <Animated.View entering={fadeIn()} exiting={fadeOut()}>
          <SearchField ref={field} value={query} onChange={(query) => onChange({ query })} />
        </Animated.View>
      ) : null}
      <FilterStrip>
        <FilterChip label="All" selected={kind === 'all'} onPress={() => onChange({ kind: 'all' })} />
        {kinds.map((each) => (
          <FilterChip
            key={each}
            label={KINDS[each].plural}
            selected={each === kind}
            onPress={() => onChange({ kind: each === kind ? 'all' : each })}
          />
        ))}
      </FilterStrip>
      {day ? <OneDay day={day} onShowAll={() => onChange({ day: undefined })} /> : null}
    </View>
  );
}

function OneDay({ day, onShowAll }: { day: string; onShowAll: () => void }) {
  const theme = useTheme();
  return (
    <Animated.View entering={fadeIn()} exiting={fadeOut()} style={styles.oneDay}>
      <T variant="caption" dim numberOfLines={1} style={styles.fill}>
        Showing {longDate(noonOf(day).getTime())}
      </T>
      <Tap onPress={onShowAll} hitSlop={12} accessibilityRole="button" accessibilityLabel="Show all days">
        <T variant="label" color={theme.accent}>
          Show all days
        </T>
      </Tap>
    </Animated.View>
  );
}

function NoEntries({ empty, filters, onClear }: { empty: boolean; filters: Filters; onClear: () => void }) {
  if (empty) {
    return (
      <EmptyState
        style={styles.section}
        title="Nothing here yet"
        body="Check in, write or let go of a worry; it lands here."
        action={APP_BY_ID['mood-checkin'] && { label: 'Check in', onPress: () => openApp('mood-checkin', 'link') }}
      />
    );
  }
  if (filters.kind !== 'all' || filters.query.trim() || filters.day) {
    return (
      <EmptyState
        style={styles.empty}
        title="Nothing matches"
        body="Try another word or clear the filters."
        action={{ label: 'Clear filters', onPress: onClear }}
      />
    );
  }
  return <EmptyState style={styles.empty} title="No entries yet" body="When you check in, write or reflect, it appears here by day." />;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  section: { marginTop: layout.section },
  searchButton: { marginRight: -11, marginVertical: -10 },
  oneDay: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 12, paddingHorizontal: layout.gutter },
  empty: { marginTop: 24 },
  footer: { marginTop: layout.section, paddingHorizontal: layout.gutter },
});
