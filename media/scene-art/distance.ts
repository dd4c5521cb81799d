const FAR = 1e12;

/** How far each pixel lies from the nearest of those that are set, exactly. */
export function distanceTo(set: (at: number) => boolean, width: number, height: number) {
  const square = Float64Array.from({ length: width * height }, (_, at) => (set(at) ? 0 : FAR));
  const longest = Math.max(width, height);
  const line = new Float64Array(longest);
  const low = new Int32Array(longest);
  const border = new Float64Array(longest + 1);
  // The lower hull of parabolas, first down each column, then along each row.
  const along = (start: number, step: number, count: number) => {
    for (let i = 0; i < count; i++) line[i] = square[start + i * step];
    let last = 0;
    low[0] = 0;
    border[0] = -FAR;
    border[1] = FAR;
    for (let i = 1; i < count; i++) {
      const meet = () => (line[i] + i * i - line[low[last]] - low[last] ** 2) / (2 * (i - low[last]));
      let at = meet();
      while (last > 0 && at <= border[last]) {
        last--;
        at = meet();
      }
      low[++last] = i;
      border[last] = at;
      border[last + 1] = FAR;
    }
    for (let i = 0, n = 0; i < count; i++) {
      while (border[n + 1] < i) n++;
      square[start + i * step] = (i - low[n]) ** 2 + line[low[n]];
    }
  };
  for (let x = 0; x < width; x++) along(x, width, height);
  for (let y = 0; y < height; y++) along(y * width, 1, width);
  return square.map(Math.sqrt);
}
