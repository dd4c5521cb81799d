/** The tools, one beside the other: how large each picture is, and where in it the tool is held to the glass. */
export const TOOLS = {
  detail: 2.5,
  squeegee: { x: 0, width: 200, height: 190, atX: 94, atY: 36 },
  sponge: { x: 200, width: 110, height: 92, atX: 50, atY: 40 },
  cloth: { x: 310, width: 122, height: 106, atX: 56, atY: 48 },
  width: 432,
  height: 190,
};
