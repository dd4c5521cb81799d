import { useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextInput, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { APP_BY_ID } from '@/catalog';
import { FilterChip, FilterStrip } from '@/catalog/views';
import { EmptyState, fadeIn, fadeOut, IconButton, layout, SectionHead, T, Tap, useTheme } from '@/kit';
import { SearchField } from '@/kit/controls/SearchField';
import { noonOf } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { openApp } from '@/play/open';
import { longDate } from './dates';
import { type JournalKind, KINDS, type KindFilter } from './items';

export type Filters = {
  kind: KindFilter;
  query: string;
  day?: string;
  /** Whether the search field is there. */
  searching?: boolean;
};

export const NO_FILTERS: Filters = { kind: 'all', query: '', day: undefined };

type EntriesHeadProps = {
  filters: Filters;
  onChange: (changed: Partial<Filters>) => void;
  kinds: readonly JournalKind[];
  onLayout: (event: LayoutChangeEvent) => void;
};

/** The ways to find an entry. */
export function EntriesHead({ filters: { kind, query, day, searching }, onChange, kinds, onLayout }: EntriesHeadProps) {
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
          <SearchField
            ref={field}
            value={query}
            onChange={(query) => onChange({ query })}
            label="Search your journal"
            style={styles.search}
          />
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
      <T variant="caption" dim numberOfLines={1} style={styles.grow}>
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

type NoEntriesProps = { empty: boolean; filters: Filters; onClear: () => void };

/** Stands where no entry can be shown. `empty`: there is nothing in the whole journal. */
export function NoEntries({ empty, filters, onClear }: NoEntriesProps) {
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
  section: { marginTop: layout.section },
  searchButton: { marginRight: -11, marginVertical: -10 },
  search: { marginBottom: layout.headerGap },
  oneDay: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 12, paddingHorizontal: layout.gutter },
  grow: { flex: 1 },
  empty: { marginTop: 24 },
});
