/** **Round bottles**, seen from the front, in points from their middle, up. Each is as wide at a height as its profile says, to each side. */
export const BOTTLE = { inside: 133, neck: 27, mouth: 186 };
const R = BOTTLE.inside;

export const SHAPES = ['ball', 'flask', 'jar'] as const;

/** Half of its width inside; 0 above and below it. The shaders have the same. */
export function halfAt(shape: number, y: number) {
  'worklet';
  if (Math.abs(y) >= R) return 0;
  if (shape === 0) return Math.sqrt(R * R - y * y);
  if (shape === 1) {
    // wide below, narrow above, with a round foot
    return y > -86.7 ? Math.max(24, 129.2 - 0.458 * (y + 100)) : 94 + Math.sqrt(Math.max(0, 32 * 32 - (y + 100) ** 2));
  }
  const corner = Math.max(0, Math.abs(y) - 89);
  return 48 + Math.sqrt(44 * 44 - corner * corner);
}

/** The outline of its inside, from the foot up on the right side. */
export const outlineOf = (shape: number) => Array.from({ length: 89 }, (_, k) => -132 + 3 * k).map((y) => [halfAt(shape, y), y] as const);

/** Sand lies in cells of so many points. */
export const CELL = 2;
export const COLUMNS = 133;
const MIDDLE = (COLUMNS - 1) / 2;

export function columnX(column: number) {
  'worklet';
  return (column - MIDDLE) * CELL;
}

export function rowY(row: number) {
  'worklet';
  return (row - MIDDLE) * CELL;
}

export function columnAt(x: number) {
  'worklet';
  return Math.min(COLUMNS - 1, Math.max(0, Math.round(x / CELL + MIDDLE)));
}

export const rowAt = columnAt;

/** For each column the lowest cell inside, and the first one above it that no longer is. Outside both are at the top: no sand gets there. */
const insideOf = (shape: number) => {
  const columns = Array.from({ length: COLUMNS }, (_, column) => {
    const rows = Array.from({ length: COLUMNS }, (_row, row) => row).filter(
      (row) => halfAt(shape, rowY(row)) > Math.abs(columnX(column)) + 0.5,
    );
    return rows.length ? [rows[0], rows[rows.length - 1] + 1] : [COLUMNS, COLUMNS];
  });
  return { floor: columns.map(([floor]) => floor), roof: columns.map(([, roof]) => roof) };
};

export const INSIDE = SHAPES.map((_, shape) => insideOf(shape));
