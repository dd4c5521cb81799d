import type { CatalogEntry } from './types';

const DIACRITICS = /[\u0300-\u036f]/g;

/** "Café" and "cafe" are one word to a search. */
export const plain = (text: string) => text.toLowerCase().normalize('NFD').replace(DIACRITICS, '');

/** How well one word hits, 0 for not at all. */
function score(word: string, title: string, rest: string): number {
  if (title.startsWith(word)) return 4;
  if (title.split(/\s+/).some((part) => part.startsWith(word))) return 3;
  if (title.includes(word)) return 2;
  return rest.includes(word) ? 1 : 0;
}

/** The entries that every word of the query hits, the best first. */
export function searchApps(apps: readonly CatalogEntry[], query: string, categoryTitle: (categoryId: string) => string): CatalogEntry[] {
  const words = plain(query).split(/\s+/).filter(Boolean);
  if (words.length === 0) return [...apps];
  return apps
    .flatMap((app) => {
      const title = plain(app.title);
      const others = [app.tagline, categoryTitle(app.category), ...app.keywords, ...app.tags, app.id.replaceAll('-', ' ')];
      const rest = plain(others.join(' '));
      const scores = words.map((word) => score(word, title, rest));
      return scores.includes(0) ? [] : [{ app, total: scores.reduce((sum, points) => sum + points, 0) }];
    })
    .sort((a, b) => b.total - a.total || a.app.title.localeCompare(b.app.title))
    .map(({ app }) => app);
}
