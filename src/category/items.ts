/*
 * Turns a category and the user's choice into a flat list of headings and rows of apps. Apps are
 * filtered first, then sorted, then cut into rows; the satisfying category in its featured,
 * unfiltered state goes through its groups instead.
 */
import { APP_BY_ID, appsIn, chunk, SATISFYING_GROUPS } from '@/catalog';
import type { CatalogEntry, CategoryId } from '@/catalog/types';
import { type AppFilter, filtered } from '@/catalog/views';
import type { StatsState } from '@/kit/memory/stats';

export type SortOrder = 'featured' | 'az' | 'played';

/** What the user chose to see of a category. */
export type Choice = { sort: SortOrder; filter?: AppFilter };

export type CategoryItem = { key: string } & ({ kind: 'head'; title: string } | { kind: 'row'; apps: CatalogEntry[]; first: boolean });

export function categoryItems(id: CategoryId, { sort, filter }: Choice, { plays, favorites }: Pick<StatsState, 'plays' | 'favorites'>) {
  if (id === 'satisfying' && sort === 'featured' && !filter) return groups().flatMap(groupItems);
  return rows('r', sorted(filtered(appsIn(id), filter, favorites), sort, plays));
}

function sorted(apps: CatalogEntry[], sort: SortOrder, plays: StatsState['plays']) {
  if (sort === 'az') return apps.sort((a, b) => a.title.localeCompare(b.title));
  if (sort === 'featured') return apps;
  // An app without plays counts as zero on both, so such apps tie and the stable sort leaves them
  // in their order.
  const played = ({ id }: CatalogEntry) => plays[id] ?? { count: 0, lastAt: 0 };
  return apps.sort((a, b) => played(b).count - played(a).count || played(b).lastAt - played(a).lastAt);
}

/**
 * The prefix keeps keys apart between groups, since the index starts at 0 in each.
 */
const rows = (key: string, apps: readonly CatalogEntry[]): CategoryItem[] =>
  chunk(apps, 2).map((pair, i) => ({ key: key + i, kind: 'row', apps: pair, first: i === 0 }));

type Group = { key: string; title: string; apps: CatalogEntry[] };

const groupItems = ({ key, title, apps }: Group): CategoryItem[] => [{ key: `h-${key}`, kind: 'head', title }, ...rows(`${key}-`, apps)];

/** The satisfying category in parts, with guests from other categories, and at the end whatever no part names. */
function groups(): Group[] {
  const named = SATISFYING_GROUPS.map(({ key, title, ids }) => ({
    key,
    title,
    apps: ids.flatMap((id) => APP_BY_ID[id] ?? []).filter((app) => !app.hidden),
  }));
  // The set compares entries by identity, so both catalog lookups must hand out the same objects.
  const placed = new Set(named.flatMap(({ apps }) => apps));
  const rest = appsIn('satisfying').filter((app) => !placed.has(app));
  // A group without apps is dropped, so no heading stands over nothing.
  return [...named, { key: 'more', title: 'Smooth & decorate', apps: rest }].filter(({ apps }) => apps.length > 0);
}
