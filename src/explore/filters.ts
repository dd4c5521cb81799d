/*
 * Keeps the filters of the catalog screen and turns them into list items. useFilters starts from
 * the route parameters and takes them over again on a new request; exploreItems then gives the
 * fixed sections, or the matches in rows of two.
 */
import { useState } from 'react';
import { BROWSE, CATEGORIES, CATEGORY_BY_ID, chunk, searchApps, soundsLikeDanger } from '@/catalog';
import type { CatalogEntry, CategoryId, CategoryInfo } from '@/catalog/types';
import { type AppFilter, filtered, isAppFilter } from '@/catalog/views';

export type Filters = { query: string; category?: CategoryId; filter?: AppFilter };

/** Asked for by another screen. Only a new `n` asks again. */
export type ExploreParams = { filter?: string; n?: string };

/**
 * The undefined keys matter: `change` merges, so a key missing here would keep its old value.
 */
export const NO_FILTERS: Filters = { query: '', category: undefined, filter: undefined };

export const isFiltering = ({ query, category, filter }: Filters) => !!(query.trim() || category || filter);

/** What the user looks for, and the filter with which they were sent here. */
export function useFilters({ filter, n }: ExploreParams) {
  const [filters, setFilters] = useState<Filters>({ query: '', filter: isAppFilter(filter) ? filter : undefined });
  const [lastN, setLastN] = useState(n);
  // Setting state while rendering makes React render again before anything is shown, so the old
  // filters never flash up. lastN is updated even if the filter is unknown; otherwise the
  // condition would stay true and the renders would never end.
  if (n !== lastN) {
    setLastN(n);
    if (isAppFilter(filter)) setFilters({ query: '', filter });
  }
  const change = (part: Partial<Filters>) => setFilters((all) => ({ ...all, ...part }));
  return [filters, change] as const;
}

const categoryTitle = (id: string) => CATEGORY_BY_ID[id]?.title ?? id;

/**
 * The search comes first, then the filter, then the category; an app must pass all three.
 */
export const matches = ({ query, category, filter }: Filters, favorites: readonly string[]) =>
  filtered(searchApps(BROWSE, query, categoryTitle), filter, favorites).filter((app) => !category || app.category === category);

export type ExploreItem = { key: string } & (
  | { kind: 'section'; category: CategoryInfo }
  | { kind: 'row'; apps: CatalogEntry[] }
  | { kind: 'empty' }
);

/** What stands above all results when somebody may be in danger. */
export const FIRST_HELP = 'sos-calm';

/**
 * Built once, so the list and its memoised items see the same objects on every render.
 */
const SECTIONS: ExploreItem[] = CATEGORIES.map((category) => ({ key: category.id, kind: 'section', category }));

export function exploreItems(filters: Filters, favorites: readonly string[]): ExploreItem[] {
  if (!isFiltering(filters)) return SECTIONS;
  const danger = soundsLikeDanger(filters.query);
  // The help card already shows this app, so it is left out here to avoid a double.
  const found = matches(filters, favorites).filter(({ id }) => !danger || id !== FIRST_HELP);
  const rows = chunk(found, 2).map((apps, i): ExploreItem => ({ key: `row${i}`, kind: 'row', apps }));
  // In danger an empty result stays empty, so that "Nothing matches" never stands below the help.
  // Otherwise five matches give row0 and row1 with two apps each and row2 with one.
  return rows.length || danger ? rows : [{ key: 'empty', kind: 'empty' }];
}
