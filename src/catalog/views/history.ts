import type { PlayRecord } from '@/kit/memory/stats';
import { dayIndex } from '@/kit/time/days';
import { DURATION_LABEL } from '../browse';
import { fmtMinutes } from '../today';
import type { CatalogEntry } from '../types';

/** How long a mini-app takes and how it feels: "5 min · Calm". */
export const metaLine = (app: CatalogEntry) => `${DURATION_LABEL[app.duration]} · ${app.intensity === 'calm' ? 'Calm' : 'Lively'}`;

/** What a screen reader says of a mini-app's tile. */
export const spokenTile = (...parts: string[]) => parts.filter(Boolean).join('. ');

/** "Played 3 times · 12 min · last yesterday" */
export function playHistory(play: PlayRecord | undefined, now: Date) {
  if (!play?.count) return 'You haven’t tried this one yet';
  const times = play.count === 1 ? 'time' : 'times';
  return `Played ${play.count} ${times} · ${fmtMinutes(play.totalMs)} · last ${lastPlayed(play.lastAt, now)}`;
}

function lastPlayed(at: number, now: Date) {
  const days = dayIndex(at, now.getTime());
  if (days <= 0) return 'today';
  if (days === 1) return 'yesterday';
  if (days < 7) return `${days} days ago`;
  return new Date(at).toLocaleDateString(undefined, { month: 'short', day: 'numeric' });
}
