/*
 * Shows a look back on the user's time: the week as a chart, the most played mini-apps, and a
 * collection of finished things and best results. Each section reads the stores it needs by
 * itself, so the screen passes no data down and just stacks them. Ranking, limits and wording come
 * from the collection helpers, and the sections turn their results into rows and tiles. An empty
 * list of favourites or an empty collection is replaced by a hint. Finished things can be opened
 * again or shared as a picture.
 */
import { router } from 'expo-router';
import { useMemo, useRef } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { fmtMinutes } from '@/catalog';
import { AppArt, useGridTile } from '@/catalog/views';
import {
  ArtTile,
  dayKey,
  EmptyState,
  Group,
  layout,
  Row,
  ScreenTitle,
  SectionHead,
  T,
  useBottomPad,
  useSettings,
  useStats,
  useTheme,
  useTopPad,
} from '@/kit';
import { useProgress } from '@/kit/memory/progress';
import { counted } from '@/kit/numbers/counted';
import { lastDays, noonOf, useNow } from '@/kit/time/days';
import { openApp } from '@/play/open';
import { finishedApps, mostPlayed, type ShelfItem, shelfOf, statLines } from './collection';
import { ShareGlyph } from './keepsake';
import { WeekChart } from './WeekChart';

/** What the user has done with the app, to look back on. */
export function YouScreen() {
  const theme = useTheme();
  const [topPad, bottomPad] = [useTopPad(), useBottomPad()];
  return (
    <ScrollView
      role="main"
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: theme.bg }}
      contentContainerStyle={{ paddingTop: topPad, paddingBottom: bottomPad }}
    >
      <Title />
      <View style={styles.sections}>
        <Week />
        <MostPlayed />
        <Collection />
      </View>
    </ScrollView>
  );
}

/** "8 Mar" */
const shortDate = (date: Date) => date.toLocaleDateString(undefined, { day: 'numeric', month: 'short' });

function Title() {
  // Trimmed, so a name made of spaces falls back to "You".
  const name = useSettings((s) => s.name).trim();
  const days = useStats((s) => s.days);
  // Sorting as text finds the first day as long as the text order of the keys is their date order.
  // Without a day this is undefined, and the subtitle is left out.
  const first = useMemo(() => Object.keys(days).sort()[0], [days]);
  return (
    <ScreenTitle
      title={name || 'You'}
      subtitle={first && `With Ombri since ${shortDate(noonOf(first))}`}
      action={{ icon: 'tune-variant', label: 'Settings', onPress: () => router.push('/settings') }}
    />
  );
}

/**
 * Builds one list of seven days and derives chart, spoken text and totals from it, so they can't
 * disagree about which days belong to the week.
 */
function Week() {
  const { width } = useWindowDimensions();
  const goal = useSettings((s) => s.dailyGoalMin);
  const records = useStats((s) => s.days);
  const now = useNow();
  // A day without a record counts as 0 minutes, so gaps keep their place in the chart. Minutes
  // stay fractional here and are rounded where they are worded.
  const week = lastDays(now, 7).map(({ key, date }) => ({
    label: date.toLocaleDateString(undefined, { weekday: 'short' }).slice(0, 3),
    weekday: date.toLocaleDateString(undefined, { weekday: 'long' }),
    minutes: (records[key]?.ms ?? 0) / 60_000,
    today: key === dayKey(now),
  }));
  // The chart is exposed to screen readers as a single image, so this sentence has to carry its
  // values, with long weekday names in place of the cut ones.
  const spokenWeek = week.map(({ weekday, minutes }) => `${weekday} ${counted(Math.round(minutes), 'minute')}`).join(', ');
  // Sums the unrounded minutes and goes back to milliseconds for fmtMinutes. Adding rounded days
  // would drift: three days of 0.4 minutes would come to 0 instead of 1.2.
  const total = fmtMinutes(week.reduce((sum, { minutes }) => sum + minutes, 0) * 60_000);
  // A day counts as active with the slightest time played, whether or not the goal was reached.
  const active = week.filter(({ minutes }) => minutes > 0).length;
  const days = `${active} ${active === 1 ? 'day' : 'days'}`;
  // The chart needs its width in numbers, so the gutter and the card's padding are taken off the
  // window's width on both sides. Change the layout around it and this sum has to follow.
  return (
    <View>
      <SectionHead title="This week" />
      <Group>
        <View style={styles.week}>
          <View accessible accessibilityRole="image" accessibilityLabel={spokenWeek}>
            <WeekChart data={week} goal={goal} width={width - 2 * layout.gutter - 2 * layout.cardPad} height={110} />
          </View>
          <View accessible accessibilityLabel={`${total} over ${days} this week. Daily goal ${goal} minutes.`} style={styles.weekLine}>
            <T variant="bodyStrong">{`${total} · ${days}`}</T>
            <T variant="caption" faint>
              {`Goal ${goal} min a day`}
            </T>
          </View>
        </View>
      </Group>
    </View>
  );
}

function MostPlayed() {
  const plays = useStats((s) => s.plays);
  // Ranks again just when the plays change. The result holds at most five, without mini-apps that
  // have left the catalog.
  const favorites = useMemo(() => mostPlayed(plays), [plays]);
  return (
    <View>
      <SectionHead title="Most played" />
      {favorites.length > 0 ? (
        <Group>
          {favorites.map(({ app, count, totalMs }) => (
            <Row
              key={app.id}
              leading={<AppArt {...app} width={40} radius={0} iconScale={0.4} />}
              title={app.title}
              titleVariant="heading"
              subtitle={`${count} ${count === 1 ? 'play' : 'plays'} · ${fmtMinutes(totalMs)}`}
              onPress={() => openApp(app.id)}
            />
          ))}
        </Group>
      ) : (
        <EmptyState title="Nothing played yet" body="Your most played will gather here. Anything over a few seconds counts." />
      )}
    </View>
  );
}

function Collection() {
  const { completions, counters } = useProgress();
  const best = useStats((s) => s.best);
  // The shelf is built from `finished`, so this has to keep its identity between renders for the
  // next memo to hold.
  const finished = useMemo(() => finishedApps(completions), [completions]);
  const shelf = useMemo(() => shelfOf(finished), [finished]);
  const stats = useMemo(() => statLines(counters, best), [counters, best]);
  // Finished mini-apps or stat lines alone are enough to show the collection. The shelf is checked
  // separately, since a mini-app can be completed without naming items and then gets a row but no
  // tile.
  return (
    <View>
      <SectionHead title="Collection" />
      {finished.length + stats.length > 0 ? (
        <View style={styles.collection}>
          {shelf.length > 0 ? <Shelf items={shelf} /> : null}
          <Group>
            {finished.slice(0, 6).map(({ app, count }) => (
              <Row key={app.id} title={app.title} value={`${count.toLocaleString()} finished`} onPress={() => openApp(app.id)} />
            ))}
            {stats.map(({ key, title, label, value }) => (
              <Row key={key} title={title} subtitle={label} value={value} valueVariant="mono" />
            ))}
          </Group>
        </View>
      ) : (
        <EmptyState title="Nothing finished yet" body="Cleaned objects, solved puzzles, bubbles popped and best scores gather here." />
      )}
    </View>
  );
}

/**
 * App id and item together make a key that is unique, because shelfOf merges items of one mini-app
 * that share a name.
 */
function Shelf({ items }: { items: readonly ShelfItem[] }) {
  const width = useGridTile();
  return (
    <View style={styles.shelf}>
      {items.map((item) => (
        <ShelfTile key={`${item.app.id}:${item.item}`} {...item} width={width} />
      ))}
    </View>
  );
}

function ShelfTile({ app, item, n, last, width }: ShelfItem & { width: number }) {
  const theme = useTheme();
  // Points at the view around the tile, which is what the share button takes a picture of. That
  // view must not be collapsed, or Android may leave it out of the native tree and there would be
  // nothing to capture; its background fills what the tile leaves open.
  const keepsake = useRef<View>(null);
  const height = Math.round(0.62 * width);
  // `last` is known just where the mini-app has a single item; otherwise the date is missing from
  // both caption and spoken label.
  const date = last && shortDate(new Date(last));
  // Parts that don't apply are false or undefined and get filtered out, so one van without a date
  // reads "van, from" and the title, with no stray commas.
  const spoken = [`${item}, from ${app.title}`, n > 1 && `${n} times`, date].filter(Boolean).join(', ');
  return (
    <View ref={keepsake} collapsable={false} style={{ backgroundColor: theme.bg }}>
      <ArtTile
        width={width}
        height={height}
        art={<AppArt {...app} width={width} height={height} radius={0} iconScale={0.32} />}
        title={n > 1 ? `${item} ×${n}` : item}
        caption={date ? `${app.title} · ${date}` : app.title}
        onPress={() => openApp(app.id)}
        accessibilityLabel={`${spoken}. Opens ${app.title}`}
      />
      <View style={styles.share}>
        <ShareGlyph target={keepsake} message={`Made in Ombri: ${item}`} />
      </View>
    </View>
  );
}

/**
 * The share button is positioned absolutely to float over the tile's top right corner without
 * taking room in the grid.
 */
const styles = StyleSheet.create({
  sections: { marginTop: 20, gap: layout.section },
  week: { paddingHorizontal: layout.cardPad, paddingTop: layout.cardPad, paddingBottom: layout.rowPadY },
  weekLine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
    marginTop: 8,
  },
  collection: { gap: layout.headerGap },
  shelf: { flexDirection: 'row', flexWrap: 'wrap', gap: layout.gridGap, paddingHorizontal: layout.gutter },
  share: { position: 'absolute', top: 8, right: 8 },
});
