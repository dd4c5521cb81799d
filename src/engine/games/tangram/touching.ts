/** Outlines without hollows, as lists of x and y in the order of a clock or against it. */
export type Meeting = { deep: number; x: number; y: number };

/** How deep two of them lie in each other, and the shortest way out for the first. Nothing or less: they are apart. */
export function meet(a: readonly number[], b: readonly number[], meeting: Meeting) {
  'worklet';
  meeting.deep = 1e9;
  for (let list = 0; list < 2; list++) {
    const sides = list ? b : a;
    for (let n = 0; n < sides.length; n += 2) {
      const m = (n + 2) % sides.length;
      let nx = sides[m + 1] - sides[n + 1];
      let ny = sides[n] - sides[m];
      const long = Math.sqrt(nx * nx + ny * ny);
      nx /= long;
      ny /= long;
      let [lowA, highA, lowB, highB] = [1e9, -1e9, 1e9, -1e9];
      for (let k = 0; k < a.length; k += 2) {
        const at = a[k] * nx + a[k + 1] * ny;
        if (at < lowA) lowA = at;
        if (at > highA) highA = at;
      }
      for (let k = 0; k < b.length; k += 2) {
        const at = b[k] * nx + b[k + 1] * ny;
        if (at < lowB) lowB = at;
        if (at > highB) highB = at;
      }
      const [back, on] = [highA - lowB, highB - lowA];
      const deep = Math.min(back, on);
      if (deep < meeting.deep) {
        const way = back < on ? -1 : 1;
        meeting.deep = deep;
        meeting.x = nx * way;
        meeting.y = ny * way;
        if (deep <= 0) return false;
      }
    }
  }
  return true;
}

/** Whether a place lies in an outline, or no more than `beyond` outside it. */
export function holds(outline: readonly number[], x: number, y: number, beyond = 0) {
  'worklet';
  let [least, most] = [1e9, -1e9];
  for (let n = 0; n < outline.length; n += 2) {
    const m = (n + 2) % outline.length;
    const [ex, ey] = [outline[m] - outline[n], outline[m + 1] - outline[n + 1]];
    const side = ((x - outline[n]) * ey - (y - outline[n + 1]) * ex) / Math.sqrt(ex * ex + ey * ey);
    if (side < least) least = side;
    if (side > most) most = side;
  }
  return most <= beyond || least >= -beyond;
}

/** Whether an outline around a middle lies in a shadow made of several: its corners and places on its sides, drawn a little inwards. */
export function liesIn(shadow: readonly (readonly number[])[], outline: readonly number[], x: number, y: number, near: number) {
  'worklet';
  for (let n = 0; n < outline.length; n += 2) {
    const m = (n + 2) % outline.length;
    for (let share = 0; share < 1; share += 0.25) {
      const px = x + 0.9 * (outline[n] + share * (outline[m] - outline[n]) - x);
      const py = y + 0.9 * (outline[n + 1] + share * (outline[m + 1] - outline[n + 1]) - y);
      if (!shadow.some((part) => holds(part, px, py, near))) return false;
    }
  }
  return true;
}
