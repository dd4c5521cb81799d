/** So many works stand on a shelf. */
export const PLACES = 24;

/** Works that stay, one of them on the table. */
export type Shelf<Work> = { works: Work[]; open: number };

export const workOn = <Work>({ works, open }: Shelf<Work>, work: Work) => ({
  works: works.map((one, i) => (i === open ? work : one)),
});

export const isShelfFull = <Work>({ works }: Shelf<Work>) => works.length >= PLACES;

/** The work on the table goes to the shelf, and an empty one takes its place. */
export const begin = <Work>(shelf: Shelf<Work>, empty: Work): Shelf<Work> =>
  isShelfFull(shelf) ? shelf : { works: [...shelf.works, empty], open: shelf.works.length };

/** Without the work on the table; the one before it is taken down. */
export function remove<Work>({ works, open }: Shelf<Work>, empty: Work): Shelf<Work> {
  const left = works.filter((_, i) => i !== open);
  return left.length ? { works: left, open: Math.max(0, open - 1) } : { works: [empty], open: 0 };
}
