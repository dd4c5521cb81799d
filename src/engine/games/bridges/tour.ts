/** What a way over bridges needs to know. */
type Joined = { isles: readonly { wants: number }[]; bridges: readonly { a: number; b: number; planks: number }[] };

/** A way over the bridges that comes by every isle that wants one and ends at the last new one, or nothing while some cannot be reached. */
export function tourOf({ isles, bridges }: Joined) {
  'worklet';
  const seen = isles.map(() => false);
  let all = 0;
  for (const { wants } of isles) if (wants) all++;
  const first = isles.findIndex(({ wants }) => wants > 0);
  const tour = [first];
  const back = [first];
  seen[first] = true;
  let found = 1;
  while (back.length && found < all) {
    const at = back[back.length - 1];
    let next = -1;
    for (const { a, b, planks } of bridges) {
      if (!planks || (a !== at && b !== at)) continue;
      const other = a === at ? b : a;
      if (!seen[other]) next = other;
    }
    if (next < 0) {
      back.pop();
      if (back.length) tour.push(back[back.length - 1]);
      continue;
    }
    seen[next] = true;
    found += 1;
    tour.push(next);
    back.push(next);
  }
  return found === all ? tour : [];
}
