/*
 * Paints one frame of the board from its present state, from back to front: the still picture,
 * plates and their light, the machine in the window, switches, fuse, and last the fliers.
 * drawBoard leads and hands a wall to the helpers, twice while one leaves and another comes. They
 * share three batches from the art, `things`, `lights` and `shadows`: putPiece fills one,
 * drawPieces draws and empties it. A batch takes the transform that holds at drawPieces, so it has
 * to be drawn before the canvas is restored, and before whatever should lie over it.
 */
import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import type { BoardArt } from './art';
import type { Machine } from './machines';
import { drawPieces, type Piece, putPiece } from './pieces';
import { drawFliers, drawMachine } from './scenery';
import { KNIFE, KNIFE_TURN, SMALL } from './sheet';
import { type Board, SLIDE_SECONDS, type Switch } from './sim';
import { lightOf, type Place, SWITCHES } from './walls';

const between = ([off, on]: readonly [Colour, Colour], lamp: number) => {
  'worklet';
  return mix(off, on, lamp);
};

/**
 * Takes the nearest picture of a movement: of five looks, a share of 0.4 gives 1.6 and so the
 * third. A switch that springs past either end keeps the first or the last.
 */
const lookAt = (looks: readonly Piece[], share: number) => {
  'worklet';
  return looks[Math.round(clamp(share, 0, 1) * (looks.length - 1))];
};

/** So far a slide goes to each side, in units. */
const SLIDES = 16;
const DARK = [0.14, 0.07, 0.22];
const WHITE: Colour = [1, 0.97, 0.88];
const EMBER = [1, 0.5, 0.14];

/**
 * Goes over all switches once for each layer, not switch by switch: halos and shadows reach beyond
 * their own plate, so the plates of the neighbours have to come after them. The light in the
 * openings lies on top of the plates and comes last.
 */
function drawPlates(canvas: SkCanvas, wall: number, switches: readonly Switch[], { rows, unit }: Place, art: BoardArt) {
  'worklet';
  const { mode, looks, glows, things, lights, shadows } = art;
  for (const { kind, x, y, lamp } of switches) {
    const big = kind === 'knife';
    // The shadow goes as the lamp comes: 0.75 when off, 0.375 at half, and at full light putPiece
    // leaves it out.
    putPiece(shadows, big ? glows.knife.shadow : glows.shadow, x, y, unit, DARK, 0.75 * (1 - lamp));
  }
  drawPieces(canvas, shadows);
  for (const { kind, x, y, row, lamp } of switches) {
    const big = kind === 'knife';
    putPiece(lights, big ? glows.knife.halo : glows.halo, x, y, unit, lightOf(wall, row / (rows - 1)), lamp * mode.halo);
  }
  drawPieces(canvas, lights);
  for (const { kind, x, y, lamp } of switches) {
    // Small plates, inner lights and thrown shadows are found by the place of their kind in SMALL,
    // so their lists have to keep that order.
    const plate = kind === 'knife' ? looks.knifePlate[0] : looks.plates[SMALL.indexOf(kind)];
    putPiece(things, plate, x, y, unit, between(kind === 'knife' ? mode.big : mode.plate, lamp));
  }
  drawPieces(canvas, things);
  for (const { kind, x, y, row, lamp } of switches) {
    const light = mix(lightOf(wall, row / (rows - 1)), WHITE, 0.3); // so near to the lamp it is almost white
    putPiece(lights, kind === 'knife' ? glows.knife.inner : glows.inner[SMALL.indexOf(kind)], x, y, unit, light, lamp * mode.inner);
  }
  drawPieces(canvas, lights);
}

/** Two blades on their hinges, and the bar with the grip that joins them: seen from ahead they shorten as they swing out. */
function drawKnife(canvas: SkCanvas, { x, y, at, lamp }: Switch, unit: number, art: BoardArt) {
  'worklet';
  const { mode, looks, glows, things, shadows } = art;
  const { left, right, hinge, long } = KNIFE;
  const angle = KNIFE_TURN[0] + at * (KNIFE_TURN[1] - KNIFE_TURN[0]);
  const [rise, near] = [Math.sin(angle), Math.cos(angle)];
  const light = between(mode.big, lamp);
  // At a rise of 1 the bar is a full blade above the hinge, at 0 it is level with it, and below 0
  // it hangs under it.
  const [foot, bar] = [y + hinge * unit, y + (hinge - rise * long) * unit];
  const middle = x + ((left + right) / 2) * unit;

  canvas.save();
  // The further the bar comes forward, the further off, larger and fainter its shadow: from 3
  // aside, 6 down and 0.62 dark at a `near` of 0 to 23, 36 and 0.37 at 1.
  canvas.translate(middle + (3 + 20 * near) * unit, bar + (6 + 30 * near) * unit);
  canvas.scale(1.25, 0.5);
  putPiece(shadows, glows.spot, 0, 0, unit * (1.15 + 0.2 * near), DARK, 0.62 - 0.25 * near);
  drawPieces(canvas, shadows);
  canvas.restore();

  canvas.save();
  canvas.translate(0, (foot + bar) / 2);
  // Squeezed about the middle between foot and bar, which is why the blades are put at y 0. The 9
  // leaves them about a tenth of their height when the rise is 0; without it they would vanish.
  canvas.scale(1, (Math.abs(rise) * long + 9) / 92);
  for (const edge of [left, right]) putPiece(things, looks.blade[0], x + edge * unit, 0, unit, light);
  drawPieces(canvas, things);
  canvas.restore();
  putPiece(things, looks.bar[0], middle, bar, unit * (1 + 0.08 * near), light);
  putPiece(things, lookAt(looks.grip, at), middle, bar, unit * (1 + 0.12 * near), between(mode.body, lamp));
  drawPieces(canvas, things);
}

/** How high a switch stands out from its plate, from off to on: so far its shadow falls, in units. */
const HEIGHTS = { lever: [11, 11], rocker: [3, 3], slide: [5, 5], button: [6.5, 2], knob: [5, 5] } as const;
/** Down and to the right of what throws it, for each unit of height. */
const [FALLS_ASIDE, FALLS_DOWN] = [0.62, 0.8];

function throwShadows(canvas: SkCanvas, switches: readonly Switch[], unit: number, { glows, shadows, mode }: BoardArt) {
  'worklet';
  for (const { kind, x, y, at, lamp } of switches) {
    if (kind === 'knife') continue;
    const thrown = glows.thrown[SMALL.indexOf(kind)];
    const [off, on] = HEIGHTS[kind];
    // A lever stands out most when it points straight ahead.
    const turn = (2 * at - 1) * 0.87;
    // Straight ahead, at 0.5, a lever is 27 high and its shadow falls 21.6 down. At 1 it is about
    // 16 high but its tip is 23 up, so the shadow ends some 10 above the middle. The others go
    // evenly between their two heights.
    const high = kind === 'lever' ? 30 * Math.cos(turn) - 3 : off + (on - off) * at;
    const aside = kind === 'slide' ? (2 * at - 1) * SLIDES : 0;
    const up = kind === 'lever' ? 30 * Math.sin(turn) : 0;
    const dark = mode.shade * (1 - 0.35 * lamp);
    putPiece(shadows, thrown, x + (aside + FALLS_ASIDE * high) * unit, y + (FALLS_DOWN * high - up) * unit, unit, DARK, dark);
    // A second, smaller shadow halfway to the first joins the tip of the lever to its foot.
    if (kind === 'lever') {
      const [half, middle] = [0.5 * FALLS_ASIDE * high, 0.5 * (FALLS_DOWN * high - up)];
      putPiece(shadows, thrown, x + half * unit, y + middle * unit, 0.8 * unit, DARK, dark);
    }
  }
  drawPieces(canvas, shadows);
}

function drawSwitches(canvas: SkCanvas, switches: readonly Switch[], unit: number, art: BoardArt) {
  'worklet';
  const { mode, looks, things } = art;
  throwShadows(canvas, switches, unit, art);
  for (const { kind, x, y, at, lamp } of switches) {
    if (kind === 'knife') continue;
    // The same shift as in throwShadows, 16 units to either side; if only one changes, a slide
    // parts from its shadow.
    const aside = kind === 'slide' ? (2 * at - 1) * SLIDES * unit : 0;
    putPiece(things, lookAt(looks[kind], at), x + aside, y, unit, between(mode.body, lamp));
  }
  drawPieces(canvas, things);
  // Knives wait until the batch of small switches is drawn: they use `things` too, under a
  // squeezed canvas.
  for (const one of switches) if (one.kind === 'knife') drawKnife(canvas, one, unit, art);
}

/** How far its wire glows before the last switch: a hint of what is to come. */
const WARM = 0.45;

/** The fuse in its clips; its wire glows with each lamp, grows hot at the last, and then it falls past everything. */
function drawFuse(canvas: SkCanvas, { fuse, still }: Pick<Board, 'fuse' | 'still'>, big: Switch, lit: number, unit: number, art: BoardArt) {
  'worklet';
  if (still && fuse.y > 0) return;
  const { mode, looks, glows, things, lights, shadows } = art;
  const aside = 0.16 * fuse.y;
  // `fuse.y` is added as it is, not in units, and for each 100 that it falls it drifts 16 to the
  // left.
  const [x, y] = [big.x + KNIFE.fuse * unit - aside, big.y + KNIFE.fuseY * unit + fuse.y];
  const turn = (-fuse.turn * Math.PI) / 180;
  const light = between(mode.big, Math.max(big.lamp, fuse.heat));
  putPiece(things, looks.fuse[0], x, y, unit * (1 + Math.min(0.35, fuse.y / 900)), light, 1, turn);
  drawPieces(canvas, things);
  // The lamps alone bring the wire to 0.45, and to 0.11 when half are lit; the heat of the fuse
  // adds the rest up to 1. After a fall of 160 about a third is left.
  const heat = (WARM * lit * lit + (1 - WARM) * fuse.heat) * Math.exp(-fuse.y / 160);
  if (heat < 0.01) return;
  canvas.save();
  canvas.translate(x, y);
  // putPiece takes radians, the canvas degrees. Turning before squeezing keeps the narrow glow
  // along the fuse.
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(0.5, 1);
  // On white porcelain light alone would not be seen: the glow is laid over it in colour.
  putPiece(shadows, glows.spot, 0, 0, unit * (0.8 + 0.7 * heat), EMBER, 0.8 * heat);
  putPiece(shadows, glows.spot, 0, 0, unit * 0.62, EMBER, heat);
  drawPieces(canvas, shadows);
  putPiece(lights, glows.spot, 0, 0, 0.5 * unit, WHITE, heat * heat);
  drawPieces(canvas, lights);
  canvas.restore();
}

/**
 * The wall that slides in has its fuse in place, whatever the board's own fuse is doing.
 */
const WHOLE_FUSE = { fuse: { heat: 0, y: 0, speed: 0, turn: 0 }, still: false };

export function drawBoard(canvas: SkCanvas, board: Board, { width, height }: PlayArea, art: BoardArt) {
  'worklet';
  const { wall, switches, leaving, place, phase, still, fuse } = board;
  const { unit } = place;
  let lit = 0;
  // The mean of the lamps, from 0 to 1, so that half-bright lamps count by half.
  for (const { lamp } of switches) lit += lamp / switches.length;
  // Behind the board nobody sees it, unless that moves.
  if (phase === 'sliding') canvas.drawPaint(art.backdrop);
  else for (const rect of art.around) canvas.drawRect(rect, art.backdrop);
  const t = phase === 'sliding' ? smoothstep(0, SLIDE_SECONDS, board.for) : 1;
  const one = (number: number, all: readonly Switch[], machine: Machine, x: number, whole: boolean) => {
    'worklet';
    const big = all.find(({ kind }) => kind === 'knife');
    // Leaves before the first save, so that saves and restores stay in pairs.
    if (!big) return;
    canvas.save();
    canvas.translate(x, 0);
    drawStill(canvas, art.board, art.over);
    drawPlates(canvas, number, all, place, art);
    canvas.save();
    canvas.translate(big.x, big.y);
    canvas.scale(unit, unit);
    drawMachine(canvas, machine, number === wall ? lit * SWITCHES : 0, art.scenery);
    canvas.restore();
    drawSwitches(canvas, all, unit, art);
    if (whole) drawFuse(canvas, phase === 'sliding' ? WHOLE_FUSE : board, big, lit, unit, art);
    canvas.translate(big.x, big.y);
    canvas.scale(unit, unit);
    drawFliers(canvas, machine, still, art.scenery);
    canvas.restore();
  };
  // Both walls keep this distance: at a width of 390 and half of the way, the old one is at -210
  // and the new one at 210.
  const away = still ? 0 : width + 30;
  const whole = fuse.y < place.floor || phase === 'sliding';
  if (leaving) one(leaving.wall, leaving.switches, leaving.machine, -away * t, false);
  if (still && leaving) {
    // Without motion one wall fades into the other.
    art.layer.setAlphaf(t);
    canvas.saveLayer(art.layer);
  }
  one(wall, switches, board.machine, away * (1 - t), whole);
  if (still && leaving) canvas.restore();
  // Outside any wall's shift, so it covers the whole area. It starts at 0.4 and grows by the
  // square: at 0.7 it has a quarter of its strength.
  if (lit < 0.4) return;
  art.air.setAlphaf(art.mode.air * ((lit - 0.4) / 0.6) ** 2);
  canvas.drawRect(Skia.XYWHRect(0, 0, width, height), art.air);
}
