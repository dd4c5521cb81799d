import { APP_BY_ID } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import { MEASURES, nameOfFinished } from '@/engine/finished';
import type { CompletionRecord, ProgressState } from '@/kit/memory/progress';
import type { PlayRecord, StatsState } from '@/kit/memory/stats';

const MOST_PLAYED = 5;
const SHELF = 12;
const STAT_LINES = 8;

const byCount = (a: { count: number }, b: { count: number }) => b.count - a.count;

/** The records of mini-apps that the catalog has and that count for something. */
const known = <Item extends { count: number }>(records: Readonly<Record<string, Item>>) =>
  Object.entries(records).flatMap(([id, record]) => {
    const app = APP_BY_ID[id];
    return app && record.count > 0 ? { app, ...record } : [];
  });

export const mostPlayed = (plays: Readonly<Record<string, PlayRecord>>) =>
  known(plays)
    .sort((a, b) => byCount(a, b) || b.totalMs - a.totalMs)
    .slice(0, MOST_PLAYED);

export type Finished = CompletionRecord & { app: CatalogEntry };

/** The mini-apps that were completed, the one completed most often first. */
export const finishedApps = (completions: ProgressState['completions']): Finished[] => known(completions).sort(byCount);

/** Something that was completed `n` times; `last` is known where it is the mini-app's only one. */
export type ShelfItem = { app: CatalogEntry; item: string; n: number; last?: number };

/** What was completed, from the mini-app completed last to the first. */
export const shelfOf = (finished: readonly Finished[]): ShelfItem[] =>
  [...finished]
    .sort((a, b) => b.last - a.last)
    .flatMap(({ app, items, last }) => {
      const named: Record<string, number> = {};
      for (const [item, n] of Object.entries(items)) {
        const name = nameOfFinished(app.id, item);
        named[name] = (named[name] ?? 0) + n;
      }
      const counted = Object.entries(named).sort(([, a], [, b]) => b - a);
      return counted.map(([item, n]) => ({ app, item, n, last: counted.length === 1 ? last : undefined }));
    })
    .slice(0, SHELF);

export type StatLine = { key: string; title: string; value: string; label: string };

/** Counters, the highest first, and then best results. */
export function statLines(counters: ProgressState['counters'], best: StatsState['best']): StatLine[] {
  return [
    ...linesOf(counters, (words) => words || 'total').sort((a, b) => b.n - a.n),
    ...linesOf(best, bestLabel).map((line) => ({ ...line, key: `best:${line.key}` })),
  ]
    .slice(0, STAT_LINES)
    .map(({ n, app, ...line }) => ({
      ...line,
      title: app.title,
      value: measured(n, unitOf(line.key, app, line.label)),
    }));
}

/** Breathing patterns keep their longest session in seconds. */
function unitOf(key: string, { id, category }: CatalogEntry, label: string) {
  if (category === 'breathe' && label === 'longest') return 's';
  return key === `best:${id}` ? MEASURES[id] : undefined;
}

const measured = (n: number, unit?: string) => (unit === 's' ? lasting(n) : [n.toLocaleString(), unit].filter(Boolean).join(' '));

/** "5 min 4 s" */
function lasting(seconds: number) {
  const parts = [
    [Math.floor(seconds / 3600), 'h'],
    [Math.floor(seconds / 60) % 60, 'min'],
    [seconds % 60, 's'],
  ] as const;
  return parts.flatMap(([n, unit]) => (n > 0 ? `${n} ${unit}` : [])).join(' ');
}

/** Keys are "<app id>" or "<app id>:<what>". */
const linesOf = (numbers: Readonly<Record<string, number>>, label: (words: string) => string) =>
  Object.entries(numbers).flatMap(([key, n]) => {
    const [id, ...what] = key.split(':');
    const app = APP_BY_ID[id];
    return app && n > 0 ? { key, app, n, label: label(what.join(' ').replace(/[-_]/g, ' ')) } : [];
  });

function bestLabel(words: string) {
  if (/^\d*$/.test(words)) return 'best'; // the number is a level
  return words === 'longest' ? words : `best · ${words}`;
}
