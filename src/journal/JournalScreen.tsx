import { useFocusEffect } from 'expo-router';
import { useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, Keyboard, StyleSheet, View } from 'react-native';
import { layout, ScreenTitle, T, useBottomPad, useJournal, useTheme, useTopPad } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { AboveKeyboard } from '@/kit/frame/keyboard';
import { useNow } from '@/kit/time/days';
import { DayGroup } from './DayGroup';
import { DetailSheet } from './DetailSheet';
import { dayKeys, startOfDay } from './dates';
import { EntriesHead, type Filters, NO_FILTERS, NoEntries } from './Entries';
import { buildItems, type DaySection, filterItems, type JournalItem, KIND_ORDER, KINDS, searchText, sectionsOf } from './items';
import { MoodSection } from './MoodSection';
import { Totals, WhatHelped, Write } from './summaries';
import { Unread } from './Unread';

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
  const shown = useLasting(opened);
  const renderDay = useCallback(({ item }: { item: DaySection }) => <DayGroup section={item} now={today} onOpen={open} />, [today]);

  const list = useRef<FlatList<DaySection>>(null);
  const [listH, setListH] = useState(0);
  const [entriesY, setEntriesY] = useState(0);
  const selectDay = useCallback((day: string | undefined) => change({ day }), [change]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a day that is chosen leads to its entries, a new layout does not
  useEffect(() => {
    if (!filters.day) return;
    const timer = setTimeout(() => list.current?.scrollToOffset({ offset: entriesY, animated: true }), 80);
    return () => clearTimeout(timer);
  }, [filters.day]);
  // The search field must not move under the typing finger when the list grows short.
  const narrowed = filters.searching || filters.day || filters.kind !== 'all';
  const minHeight = narrowed ? entriesY + listH : undefined;

  return (
    <View role="main" style={[styles.fill, { backgroundColor: theme.bg }]}>
      <AboveKeyboard>
        <FlatList
          ref={list}
          data={sections}
          keyExtractor={({ key }) => key}
          renderItem={renderDay}
          initialNumToRender={6}
          windowSize={5}
          showsVerticalScrollIndicator={false}
          // With keyboardDismissMode, a browser would end the typing whenever the list grows shorter and moves.
          onScrollBeginDrag={Keyboard.dismiss}
          keyboardShouldPersistTaps="handled"
          onLayout={(event) => setListH(event.nativeEvent.layout.height)}
          contentContainerStyle={{ minHeight, paddingTop: topPad, paddingBottom: bottomPad }}
          ListHeaderComponent={
            <>
              <ScreenTitle title="Journal" />
              <Unread />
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
                    onLayout={(event) => setEntriesY(event.nativeEvent.layout.y)}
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
      <DetailSheet item={shown} visible={opened !== undefined} onClose={() => open(undefined)} />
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

const styles = StyleSheet.create({
  fill: { flex: 1 },
  footer: { marginTop: layout.section, paddingHorizontal: layout.gutter },
});
