/** One shape of a glyph, in a box of 24 by 24: a path, a circle [x, y, radius] or a rectangle [x, y, width, height, corner radius]. */
export type GlyphPart = ({ d: string } | { c: [number, number, number] } | { r: [number, number, number, number, number] }) & {
  /** Filled faintly, or filled; otherwise drawn as a line. */
  tint?: boolean;
  fill?: boolean;
};

export type Glyph = {
  parts: GlyphPart[];
  /** How much heavier its lines are than usual. */
  weight?: number;
};

const line = (d: string): Glyph => ({ parts: [{ d }], weight: 1.15 });

/**
 * The signs that stand on almost every screen, with round ends to go with the lettering: those of the icon font are cut off square.
 * They are as heavy as its outlines, since both stand side by side.
 */
export const GLYPHS: Partial<Record<string, Glyph>> = {
  close: line('M6.5 6.5l11 11M17.5 6.5l-11 11'),
  check: line('M5 12.5l4.5 4.5L19 7.5'),
  plus: line('M12 5.5v13M5.5 12h13'),
  minus: line('M5.5 12h13'),
  'chevron-right': line('M9.5 6.5L15 12l-5.5 5.5'),
  'chevron-left': line('M14.5 6.5L9 12l5.5 5.5'),
  'chevron-down': line('M6.5 9.5L12 15l5.5-5.5'),
  'chevron-up': line('M6.5 14.5L12 9l5.5 5.5'),
  'arrow-right': line('M5 12h14M13 6l6 6-6 6'),
  'arrow-left': line('M19 12H5M11 6l-6 6 6 6'),
  'arrow-up': line('M12 19V5M6 11l6-6 6 6'),
  'arrow-down': line('M12 5v14M6 13l6 6 6-6'),
  magnify: { parts: [{ c: [10.5, 10.5, 6] }, { d: 'M15 15l5 5' }], weight: 1.15 },
  play: { parts: [{ d: 'M8 6.3c0-1.1 1.2-1.8 2.1-1.2l8.8 5.7c.9.6.9 1.8 0 2.4l-8.8 5.7c-.9.6-2.1-.1-2.1-1.2z', fill: true }] },
  pause: {
    parts: [
      { r: [6, 5, 4.2, 14, 1.6], fill: true },
      { r: [13.8, 5, 4.2, 14, 1.6], fill: true },
    ],
  },
  stop: { parts: [{ r: [6, 6, 12, 12, 2.6], fill: true }] },
};
