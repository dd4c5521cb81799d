import { byId } from './byId';
import { CATEGORIES } from './categories';
import { LISTS } from './lists';
import type { CatalogEntry } from './types';

/** Every mini-app, in the order of the lists. */
export const APPS: readonly CatalogEntry[] = LISTS;

/** The mini-apps that can be found by browsing, category after category. */
export const BROWSE: readonly CatalogEntry[] = CATEGORIES.flatMap((category) =>
  APPS.filter((app) => app.category === category.id && !app.hidden),
);

/** Every mini-app by its id, hidden ones too. */
export const APP_BY_ID = byId(APPS);

export const appsIn = (categoryId: string): CatalogEntry[] => BROWSE.filter((app) => app.category === categoryId);
