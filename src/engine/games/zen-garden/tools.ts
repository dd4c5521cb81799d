/** Rakes and a board, in points. `depth` is how deep they go, `girth` the room that they need beside a stone: a board slides over it. */
export const TOOLS = {
  rake: { width: 58, girth: 58, grooves: 5, depth: 1 },
  wide: { width: 57, girth: 57, grooves: 3, depth: 1 },
  fine: { width: 45, girth: 45, grooves: 7, depth: 0.62 },
  board: { width: 84, girth: 14, grooves: 12, depth: 0.035 },
} as const;

/** What else goes through sand. */
const GUESTS = { snail: { width: 9, grooves: 1, depth: 0.6 } } as const;

export const TRACKS = { ...TOOLS, ...GUESTS };

export type Tool = keyof typeof TOOLS;
export type Trail = keyof typeof TRACKS;

export const TOOL_NAMES: readonly Tool[] = ['rake', 'wide', 'fine', 'board'];

export const CALLED: Record<Tool, string> = {
  rake: 'Rake with five tines',
  wide: 'Rake with three tines',
  fine: 'Rake with seven tines',
  board: 'Smoothing board',
};
