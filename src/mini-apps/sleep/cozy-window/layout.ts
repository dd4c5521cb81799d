export type WindowLayout = ReturnType<typeof makeLayout>;

/** Where everything stands on a canvas of this size. The window is designed for 390 × 660, where `s` is 1. */
export function makeLayout(W: number, H: number) {
  const s = Math.min(W / 390, H / 660);
  const ww = 0.84 * W;
  const wx = (W - ww) / 2;
  const wy = 0.045 * H;
  const wh = Math.min(0.55 * H, 1.25 * ww);
  const ft = 15 * s;
  const sillY = wy + wh;
  const base = sillY + 11 * s;
  const bookX = wx + 0.84 * ww;
  return {
    W,
    H,
    s,
    /** The window with its frame, which is `ft` wide. */
    wx,
    wy,
    ww,
    wh,
    ft,
    /** The bars between the panes: how wide they are, and where they cross. */
    mt: 9 * s,
    midX: wx + ww / 2,
    midY: wy + 0.42 * wh,
    /** All the glass, also behind the bars. */
    gx: wx + ft,
    gy: wy + ft,
    gw: ww - 2 * ft,
    gh: wh - 2 * ft,
    sillY,
    /** The line on which things stand. */
    base,
    catX: wx + 0.37 * ww,
    catK: 0.92 * s,
    mugX: wx + 0.615 * ww,
    bookX,
    lampX: bookX,
    lampY: base - 110 * s,
    plantX: wx + 0.075 * ww,
  };
}

/** What a tap hits. The cat lies before the mug. */
export function thingAt({ s, base, catX, catK, mugX, lampX, lampY }: WindowLayout, x: number, y: number) {
  if (Math.abs(x - catX) < 72 * catK && y > base - 78 * catK && y < base + 12 * s) return 'cat';
  if (Math.abs(x - mugX) < 30 * s && y > base - 60 * s && y < base + 8 * s) return 'tea';
  if (Math.abs(x - lampX) < 34 * s && y > lampY - 26 * s && y < base) return 'lamp';
}
