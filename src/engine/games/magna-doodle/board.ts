/** The drawing is measured in its own units, about a point each, so that it looks the same on every phone. */
export const WIDE = 320;
export const HIGH = 400;

/** From the middle of a cell of the honeycomb to the next: 2.5 mm. */
export const CELL = WIDE / 21;

/** The plastic round the drawing, and the line on which the slide runs. */
export const BODY = { x: -16, y: -17, width: WIDE + 32, height: HIGH + 71, corner: 25, thick: 8 };
export const TRACK = HIGH + 27;
/** The knob stays on the board, so it goes a little less far than the bar behind the pane. */
const KNOB = 14;
export const knobAt = (share: number) => {
  'worklet';
  return KNOB + share * (WIDE - 2 * KNOB);
};

/** The handle, as an arch over the middle of the upper edge. */
export const HANDLE = `M${WIDE / 2 - 66} -8 C${WIDE / 2 - 66} -76 ${WIDE / 2 + 66} -76 ${WIDE / 2 + 66} -8`;

export const HANDLE_TOP = -68;

/** What the shipped picture holds: where each thing begins in it, and its box round the thing's own zero. */
export const THINGS = {
  board: { at: [0, 0], box: [-22, -82, 364, 550] },
  knob: { at: [0, 550], box: [-32, -28, 68, 64] },
  pen: { at: [70, 550], box: [-12, -12, 112, 112] },
  magnet: { at: [184, 550], box: [-24, -24, 84, 84] },
} as const;
export const PICTURE = { width: 364, height: 664, detail: 2.2 };
