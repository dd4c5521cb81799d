import { router, useFocusEffect } from 'expo-router';
import { useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appsIn, BROWSE, CATEGORIES, daysAway } from '@/catalog';
import { CategoryTile, LightStatusBar, Rail, SectionHeader, useGridTile } from '@/catalog/views';
import { EmptyState, layout, useBottomPad, useSettings, useStats, useTheme } from '@/kit';
import { useLoaded } from '@/kit/memory/persisted';
import { useNow } from '@/kit/time/days';
import { routesReady } from '@/start/routes';
import { CalmPlan } from './CalmPlan';
import { ContextRow, exploreOnly } from './ContextRow';
import { MoodCheckin } from './MoodCheckin';
import { ContinueCard, ReturnCard, useContinuePick, useReturnPick } from './PickCards';
import type { ReturnPick } from './picks';
import { recentApps } from './rails';
import { useSavedRead } from './saved';
import { HERO_BAND, TodayHero } from './TodayHero';
import { WeekCard } from './WeekCard';

/** The front door: whoever is new goes through the first start. */
export function TodayRoute() {
  const onboarded = useSettings((s) => s.onboarded);
  const known = useLoaded(useSettings); // a phone that cannot read its settings must not take an old user for a new one
  return known && !onboarded ? <ToOnboarding /> : <Today />;
}

function ToOnboarding() {
  useFocusEffect(
    useCallback(() => {
      let here = true;
      routesReady.then(() => here && router.replace('/onboarding'));
      return () => {
        here = false;
      };
    }, []),
  );
  return null;
}

export function Today() {
  const theme = useTheme();
  const now = useNow();
  const days = useStats((s) => s.days);
  const comeback = useReturnPick(now, daysAway(days, now));
  const heroHeight = useSafeAreaInsets().top + HERO_BAND;
  const bottomPad = useBottomPad();
  const savedRead = useSavedRead();
  const scrollY = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler((event) => {
    scrollY.value = event.contentOffset.y;
  });

  return (
    <View role="main" style={[styles.fill, { backgroundColor: theme.bg }]}>
      <LightStatusBar scrollY={scrollY} until={0.55 * heroHeight} />
      <Animated.ScrollView
        onScroll={onScroll}
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: bottomPad }}
      >
        <TodayHero scrollY={scrollY} height={heroHeight} now={now} welcomeBack={comeback?.welcome ?? false} />
        {savedRead && <Blocks now={now} comeback={comeback} />}
      </Animated.ScrollView>
    </View>
  );
}

function Blocks({ now, comeback }: { now: Date; comeback?: ReturnPick }) {
  const unfinished = useContinuePick(now);
  return (
    <View style={styles.blocks}>
      {unfinished ? <ContinueCard def={unfinished} /> : comeback && <ReturnCard pick={comeback} />}
      <MoodCheckin now={now} />
      <WeekCard now={now} />
      {!BROWSE.length && <EmptyState title="Ombri is unpacking" body="New ways to unwind are arriving. Check back in a moment." />}
      <CalmPlan now={now} />
      {!comeback && <Recent />}
      <ContextRow now={now} />
      <Browse />
    </View>
  );
}

function Recent() {
  const recents = useStats((s) => s.recents);
  const favorites = useStats((s) => s.favorites);
  const apps = useMemo(() => recentApps(recents, favorites), [recents, favorites]);
  return <Rail title="Recent" apps={apps} onSeeAll={favorites.length ? () => exploreOnly('favorites') : undefined} />;
}

function Browse() {
  const width = useGridTile();
  return (
    <View>
      <SectionHeader title="Browse" onSeeAll={() => router.navigate('/explore')} />
      <View style={styles.grid}>
        {CATEGORIES.map((category) => (
          <CategoryTile
            key={category.id}
            cat={category}
            width={width}
            height={Math.round(0.6 * width)}
            count={appsIn(category.id).length}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  blocks: { gap: layout.section, paddingTop: layout.section },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: layout.gridGap, paddingHorizontal: layout.gutter },
});
