/*
 * Prepares what a basket is drawn with: five shipped pictures are loaded together and cut into
 * parts, and paints are mixed that dye them or light them for day or lamp. The basket, ball, socks
 * and pairs are only rectangles on one shared picture, while the room and the cat's shadow have
 * images of their own. The scene reads the finished set at each frame, and freeLaundry disposes of
 * its images.
 */
import { type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, line, newPaint, shape } from '@/kit/canvas/brush';
import { paintCatShadow } from '@/kit/canvas/cat';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import type { Still } from '@/kit/canvas/still';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import { type Cloth, newShades, type Shades } from '../../shared/folding/draw';
import { byLamp, LAMP, openWardrobe, tinted } from './cloths';
import { type Part, THINGS, UNDYED } from './pictures';
import { fabricOf, shrunkIn } from './pieces';
import type { Places } from './places';
import { paintRoom } from './room';
import { type Folded, foldAll } from './stack';
import type { Kept } from './world';

export type LaundryArt = {
  room: Still;
  basket: { hollow: Still; heap: Still; front: Still };
  ball: Still;
  socks: Still[];
  pairs: Still[];
  /** It was painted by lamp light: by day the paint takes the warmth away again. */
  cat: { sheet: SkImage; shadow: Still; paint: SkPaint };
  /** What each piece is drawn with; nothing for socks. */
  wardrobe: (Cloth | undefined)[];
  folded: (Folded | undefined)[];
  /** What the cat has on, if something shrank. */
  knit?: Knit;
  shades: Shades;
  shade: SkPaint;
  /** What makes a hill in a cloth. */
  hill: SkPaint;
  gleam: SkPaint;
  over: SkPaint;
  /** For the shipped things, which were painted by day. */
  lit: SkPaint;
  shipped: SkImage[];
};

/** On the cat's back, in its own units. */
export type Knit = { back: SkPath; wool: SkPaint; rows: SkPath; bands: SkPaint; hems: SkPath; ribs: SkPaint };

/** Across a round back, from one hem to the other. */
const ring = (x: number) => `M${x - 3} -78 C${x - 10} -48 ${x - 9} -22 ${x + 2} 6`;

/**
 * Only a load with a shrunken piece has a knit; for others shrunkIn gives -1 and the cat wears
 * nothing. The wool has to match the folded jumper, so its fabric is looked up with the same
 * basket. In load 1 the jumper is piece 3 with one terry before it, so basket 1 gives (1 + 3) % 7
 * = 4, the green one.
 */
function knitFor(load: number, basket: number, dark: boolean): Knit | undefined {
  const piece = shrunkIn(load);
  if (piece < 0) return;
  const { colour, accent } = fabricOf(load, piece, basket);
  const [wool, band] = [byLamp(colour, dark), byLamp(accent, dark)];
  return {
    back: shape('M-27 -59 C-18 -67 -4 -70.5 10 -71 C24 -71.4 36 -68 45 -55 C40 -36 42 -16 52 2 L-18 2 C-28 -16 -33 -38 -27 -59Z'),
    wool: across(
      [0, -70],
      [0, 2],
      [
        [0, mix(wool, WHITE, 0.3)],
        [0.3, wool],
        [1, mix(wool, BLACK, 0.42)],
      ],
    ),
    rows: shape([-8, 12, 32].map(ring).join(' ')),
    bands: line(band, 6.5, 0.85),
    hems: shape([-22, 42].map(ring).join(' ')),
    ribs: line(mix(wool, BLACK, 0.55), 2.6, 0.42, 0.8),
  };
}

/**
 * The source is measured in pixels, the place in points: the second sock starts at x 80, so with a
 * detail of 2.2 it is cut from pixel 176, 176 wide, and still drawn 80 points wide.
 */
const partOf = (image: SkImage, { x, y, left, top, width, height }: Part, detail: number): Still => ({
  image,
  whole: Skia.XYWHRect(x * detail, y * detail, width * detail, height * detail),
  place: Skia.XYWHRect(left, top, width, height),
});

/**
 * Five numbers for each channel, the last of them added. Blue is lifted most: a grey of 0.5 comes
 * out as 0.53, 0.57 and 0.61.
 */
const BY_DAY = [0.86, 0.2, 0, 0, 0, 0.2, 0.86, 0.06, 0, 0.01, 0.2, 0.56, 0.42, 0, 0.02];
const [RED, GREEN, BLUE] = LAMP;
/**
 * The same factors as in byLamp, so that shipped things dim like the cloth beside them: white
 * becomes 0.86, 0.76 and 0.66.
 */
const BY_LAMP = [RED, 0, 0, 0, 0, 0, GREEN, 0, 0, 0, 0, 0, BLUE, 0, 0];

export async function paintLaundry(places: Places, { load, basket }: Pick<Kept, 'load' | 'basket'>, dark: boolean): Promise<LaundryArt> {
  // The order has to match the names taken apart in the next line.
  const names = ['laundry-terry', 'window-wall', 'window-grey', 'laundry-things', 'laundry-undyed'] as const;
  const [terry, waves, cat, things, undyed] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const thing = (part: Part) => partOf(things, part, THINGS.detail);
  const plain = (part: Part) => partOf(undyed, part, UNDYED.detail);
  const folded = ({ top, roll }: { top: Part; roll: Part }) => ({ top: plain(top), roll: plain(roll) });
  const weaves = { terry: folded(UNDYED.terry), shirt: folded(UNDYED.shirt), linen: folded(UNDYED.linen) };
  return {
    room: paintRoom(places, waves, dark),
    basket: { hollow: thing(THINGS.hollow), heap: thing(THINGS.heap), front: thing(THINGS.front) },
    ball: thing(THINGS.ball),
    socks: THINGS.socks.map(thing),
    pairs: THINGS.pairs.map(thing),
    cat: { sheet: cat, shadow: paintCatShadow(), paint: dark ? newPaint() : tinted(BY_DAY) },
    wardrobe: openWardrobe(load, basket, terry, waves, plain(UNDYED.seams), dark),
    folded: foldAll(load, basket, weaves, dark),
    knit: knitFor(load, basket, dark),
    shades: newShades(dark ? '#04100D' : '#123028', dark ? 1.3 : 1),
    shade: softLight(dark ? '#04100D' : '#1F4A3C'),
    hill: softLight('#3A3848'),
    gleam: softLight(dark ? '#D8C4A8' : '#FFFFFF'),
    over: newPaint(),
    lit: dark ? tinted(BY_LAMP) : newPaint(),
    shipped: [terry, waves, things, undyed, cat],
  };
}

/**
 * Basket, ball, socks and pairs share one picture, so it is freed through the shipped list: going
 * through each part would dispose of it several times.
 */
export function freeLaundry({ room, cat, shipped }: LaundryArt) {
  'worklet';
  room.image.dispose();
  cat.shadow.image.dispose();
  for (const image of shipped) image.dispose();
}
