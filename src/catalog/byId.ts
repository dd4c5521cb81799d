export type ById<Item> = Readonly<Partial<Record<string, Item>>>;

/** A record without a prototype: ids come from links too, and "constructor" must be missing like any other stranger. */
export function byId<Item extends { id: string }>(items: readonly Item[]): ById<Item> {
  const record: Partial<Record<string, Item>> = Object.create(null);
  for (const item of items) record[item.id] = item;
  return record;
}
