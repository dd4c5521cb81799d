import { PathOp, Skia, type SkPath } from '@shopify/react-native-skia';

/** One closed hand, seen from its palm. */
const FIST =
  'M13.8 130.5L13.4 132C13 134 11.6 134.5 10.9 136.6C10.1 139 10.2 141.8 10.9 143.6C11.3 145.4 12.7 146.1 13.5 145.5C14 146.9 15.4 147 15.9 146C16.5 146.8 17.7 146.5 18.1 145.4C19.1 145.7 20 144.8 20.3 143.4C20.8 141.4 20.7 138.9 20.1 136.8C19.6 135 19.1 133.8 18.8 132L18.8 130.5L13.8 130.5Z';
/** All of an open hand. */
const HAND = 'M0 132L24 132L24 160L0 160Z';

export const pathOf = (svg: string) => Skia.Path.MakeFromSVGString(svg) ?? Skia.Path.Make();

/** Lines of the left side and their mirror image on the right; each number pair is a point of the figure. */
export const bothSides = (svg: string) => svg + svg.replace(/([\d.]+) ([\d.]+)/g, (_, x, y) => `${100 - x} ${y}`);

const joined = (one: SkPath, two: SkPath, how: PathOp) => Skia.Path.MakeFromOp(one, two, how) ?? one;

/** The outline of the figure or of its arms, with fists for its open hands. */
export const closeHands = (outline: SkPath) =>
  joined(joined(outline, pathOf(bothSides(HAND)), PathOp.Difference), pathOf(bothSides(FIST)), PathOp.Union);
