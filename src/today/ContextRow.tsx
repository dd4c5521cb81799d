import { router } from 'expo-router';
import { useMemo } from 'react';
import type { AppFilter } from '@/catalog/views';
import { Rail } from '@/catalog/views';
import { useJournal, useSettings, useStats } from '@/kit';
import { contextRail, helpingApps } from './rails';
import { useGoals } from './saved';

/** Shows part of the catalog. The new `n` applies the filter again on a screen that is already open. */
export const exploreOnly = (filter: AppFilter) => router.navigate({ pathname: '/explore', params: { filter, n: String(Date.now()) } });

const TITLES = { tonight: 'Tonight', daily: 'Daily puzzles', new: 'New to you', week: 'This week' };

/** One rail of mini-apps, chosen by the hour. */
export function ContextRow({ now }: { now: Date }) {
  const moods = useJournal((s) => s.moods);
  const plays = useStats((s) => s.plays);
  const prefs = useSettings((s) => s.recPrefs);
  const [goals] = useGoals();
  const { kind, apps } = useMemo(() => contextRail(now, { moods, plays, goals, prefs }), [now, moods, plays, goals, prefs]);
  if (kind === 'helps') return <WhatHelpsRow />;
  return <Rail title={TITLES[kind]} apps={apps} onSeeAll={kind === 'daily' ? () => exploreOnly('daily') : undefined} />;
}

/** What has lifted this user's mood before. */
export function WhatHelpsRow() {
  const moods = useJournal((s) => s.moods);
  return <Rail title="What helps you" apps={useMemo(() => helpingApps(moods), [moods])} />;
}
