import { BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint, type Stop, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { cardOf, rankOf, suitOf } from './deck';
import { drawGaze, lookAt, newGazes } from './gaze';
import { BACK, CARD_HEIGHT, CELLS, CORNER, MARGIN, WINDOWS } from './sheet';
import { IN_HAND, type Lying, type World } from './world';

/** At night the paper is lit by a lamp and does not glare. */
const LAMPLIGHT: Colour = [0.8, 0.74, 0.65];
const DAYLIGHT: Colour = [1, 1, 1];

/** Room around a card for what is drawn around it, in card widths. */
const AROUND = 0.35;

/** Light behind a small window. */
const LAMP: readonly Stop[] = [
  [0, [255, 190, 90], 0.62],
  [0.45, [255, 170, 70], 0.24],
  [1, [255, 160, 60], 0],
];

/** Where each z is, and how large. */
const SNORES = [
  [2, -10, 13],
  [22, -28, 17],
] as const;

/** What cards are drawn with. `width` is a card's in points. Another `sheet` has the same cells, but nobody in them looks about. */
export async function newDeckArt(width: number, dark: boolean, pixelRatio: number, sheet?: number) {
  const cards = await loadImage(sheet ?? artPictures.cards);
  const paper = newPaint();
  if (dark) paper.setColorFilter(colourShare(...LAMPLIGHT));
  const high = (width * CARD_HEIGHT) / 100;
  const round = (width * CORNER) / 100;
  const box = [-width * AROUND, -width * AROUND, width * (1 + 2 * AROUND), high + 2 * width * AROUND] as const;
  const outline = (out: number) => Skia.RRectXY(Skia.XYWHRect(-out, -out, width + 2 * out, high + 2 * out), round + out, round + out);
  return {
    width,
    high,
    cards,
    paper,
    lives: !sheet,
    /** By night light falls out of the aces' windows. */
    lamp: dark && !sheet ? softLight([255, 180, 80], LAMP, BlendMode.Plus) : undefined,
    /** Under a card in the hand. */
    shadow: paintStill(box, (canvas) => canvas.drawRRect(outline(0), fill([20, 14, 22], dark ? 0.6 : 0.45, width * 0.09)), 1),
    /** Around whatever is meant. */
    ring: paintStill(
      box,
      (canvas) => {
        canvas.drawRRect(outline(1), line('#FFD27A', 5, dark ? 0.4 : 0.6, 2.6));
        canvas.drawRRect(outline(0.5), line(dark ? '#E9BE6A' : '#FFE7A8', 2.2));
      },
      pixelRatio,
    ),
    /** Over whoever is fast asleep; a hundredth of a card's width is one. */
    sleep: paintStill(
      [-18, -34, 66, 44],
      (canvas) => {
        for (const [x, y, size] of SNORES) {
          const z = `M${x} ${y}h${size}l${-size} ${size}h${size}`;
          canvas.drawPath(shape(z), line([20, 14, 22], 5, 0.35, 1));
          canvas.drawPath(shape(z), line('#FFF3D6', 3.4));
        }
      },
      (pixelRatio * width) / 100,
    ),
    over: newPaint(),
    gazes: newGazes(dark ? LAMPLIGHT : DAYLIGHT),
  };
}

export type DeckArt = Awaited<ReturnType<typeof newDeckArt>>;

export function freeDeckArt({ cards, shadow, ring, sleep }: DeckArt) {
  'worklet';
  for (const image of [cards, shadow.image, ring.image, sleep.image]) image.dispose();
}

/** Whoever waits for long leans to one side. */
const LEAN = 5;
/** How much larger a card looks in the hand. */
const CLOSER = 0.09;

/** A card as it is printed, by its cell in the picture. */
export function drawPaper(canvas: SkCanvas, { cards, paper, width }: DeckArt, cell: number, x: number, y: number) {
  'worklet';
  const size = width / 100;
  const to = { x: x - MARGIN * size, y: y - MARGIN * size, width: (100 + 2 * MARGIN) * size, height: (CARD_HEIGHT + 2 * MARGIN) * size };
  canvas.drawImageRectOptions(cards, CELLS[cell], to, FilterMode.Linear, MipmapMode.None, paper);
}

function drawCard(canvas: SkCanvas, lying: Lying, world: World, art: DeckArt, shades = true) {
  'worklet';
  const { card, x, y, lift, turn, tired, shake } = lying;
  const { watch, piles } = world;
  const pile = piles[lying.pile];
  // Only of the uppermost card of a pile all can be seen.
  const open = turn === 1 && pile?.[pile.length - 1] === card;
  const looks = art.lives && open && rankOf(card) > 10 && (watch.part > 0 || tired > 0);
  const shines = open && rankOf(card) === 1 && art.lamp !== undefined;
  const tilt = lying.tilt + tired * (card % 2 ? LEAN : -LEAN) + 5 * shake * Math.sin(shake * 22);
  if (!looks && !shines && !tilt && !lift && turn % 1 === 0) return drawPaper(canvas, art, turn ? card % BACK : BACK, x, y);

  const { width, high } = art;
  const angle = Math.cos((1 - turn) * Math.PI);
  if (lift > 0.02 && shades) {
    art.over.setAlphaf(Math.min(1, lift * 1.6) * Math.abs(angle));
    drawStamp(canvas, art.shadow, x + width * 0.13 * lift, y + width * (0.06 + 0.2 * lift), 1, art.over);
    art.over.setAlphaf(1);
  }
  const size = 1 + CLOSER * lift;
  canvas.save();
  canvas.translate(x + width / 2, y + high / 2 - width * 0.06 * lift);
  canvas.rotate(tilt, 0, 0);
  canvas.scale(size * Math.max(0.02, Math.abs(angle)), size);
  drawPaper(canvas, art, angle > 0 ? card % BACK : BACK, -width / 2, -high / 2);
  canvas.translate(-width / 2, -high / 2);
  canvas.scale(width / 100, width / 100);
  if (shines && art.lamp) for (const [left, top, reach] of WINDOWS[suitOf(card)]) drawLight(canvas, left, top, reach, 1, art.lamp);
  if (looks) {
    const to = lookAt(watch.x - x, watch.y - y, width);
    const yawn = Math.sin(Math.PI * clamp((tired - 0.15) / 0.6, 0, 1));
    const part = watch.part;
    drawGaze(canvas, art.gazes[suitOf(card) * 3 + rankOf(card) - 11], {
      x: 0.1 + (to.x - 0.1) * part,
      y: 0.16 + (to.y - 0.16) * part,
      drowsy: tired,
      yawn: lying.tiring > tired ? yawn : 0,
    });
  }
  canvas.restore();
  if (tired > 0.9) drawStamp(canvas, art.sleep, x + width * 0.56, y, width * 0.01 * tired, art.over);
}

/** What a hint means, or where the cards in the hand may go. */
function drawMarks(canvas: SkCanvas, { layout, piles, cards, marked, held }: World, { ring, over }: DeckArt) {
  'worklet';
  if (held && !held.moved) return; // a tap needs no light
  for (const pile of marked.piles) {
    const last = piles[pile][piles[pile].length - 1];
    const { x, y } = last === undefined ? layout.places[pile] : cards[cardOf(last)].to;
    drawStamp(canvas, ring, x, y, 1, over);
  }
}

export function drawCards(canvas: SkCanvas, world: World, art: DeckArt) {
  'worklet';
  const { cards, marked } = world;
  if (world.taken) return;
  let inHand = false;
  let [shadeX, shadeY] = [Number.NEGATIVE_INFINITY, 0];
  for (const card of world.order) {
    const lying = cards[card];
    if (lying.aloft) continue;
    if (lying.flight === undefined && (lying.pile < 0 || world.layout.places[lying.pile].unseen)) continue;
    if (lying.z >= IN_HAND && !inHand) {
      drawMarks(canvas, world, art);
      inHand = true;
    }
    // A packet that flies together casts one shadow: those of all its cards would add up to black.
    const shades = lying.lift > 0.02 && Math.abs(lying.x - shadeX) + Math.abs(lying.y - shadeY) > 0.12 * art.width;
    if (shades) [shadeX, shadeY] = [lying.x, lying.y];
    drawCard(canvas, lying, world, art, shades);
    if (marked.cards.includes(card)) drawStamp(canvas, art.ring, lying.x, lying.y, 1, art.over);
  }
  if (!inHand) drawMarks(canvas, world, art);
}

/** A king and an ace. */
const ACTORS = [25, 13];

/**
 * A first drag would wait until the phone has made ready how a card is drawn that is lifted, looks about or turns. So all this is drawn
 * before, where the cloth will cover it.
 */
export function rehearse(canvas: SkCanvas, world: World, art: DeckArt) {
  'worklet';
  const { x, y } = world.layout.places[0];
  for (const card of ACTORS) {
    const scene = { ...world, piles: [[card]], watch: { x, y, part: 1 } };
    for (const tilt of [0, 4]) drawCard(canvas, { ...world.cards[card], pile: 0, x, y, lift: 0.5, turn: 1, tilt, tired: 0 }, scene, art);
  }
  drawStamp(canvas, art.ring, x, y, 1, art.over);
}
