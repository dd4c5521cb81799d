import { BlendMode, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, line, newPaint, oval, polygon, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { BULB, DESK, engineAt, type Flier, type Machine, PUFF_SECONDS, RAILS, type Scene, TRAIN } from './machines';
import { drawPieces, newPieces, type Piece, type Pieces, pieceOf, putPiece } from './pieces';
import { WINDOW } from './sheet';
import { placeToys, TOY_DETAIL, TOY_NAMES, type Toy } from './toys';

export type Scenery = {
  backs: Record<Scene, Still>;
  /** What stands before the train: the mouths of its tunnels. */
  tunnels: Still;
  image: SkImage;
  toys: Record<Toy, Piece>;
  pieces: Pieces;
  sheet: Still;
  wing: Still;
  puff: Soft;
  shade: Soft;
  glow: Soft;
  /** Where it is not lit. */
  dusk: SkPaint;
  lamp: SkPaint;
  over: SkPaint;
  cord: SkPaint;
  night: number;
};

const LEFT = -WINDOW.width / 2;
const TOP = WINDOW.y - WINDOW.height / 2;
const BOX = Skia.XYWHRect(LEFT, TOP, WINDOW.width, WINDOW.height);
const FRAME = Skia.RRectXY(BOX, WINDOW.corner, WINDOW.corner);
const FOOT = TOP + WINDOW.height;

/** A study, with a desk that somebody has tidied for once. */
function paintStudy(canvas: SkCanvas) {
  canvas.drawRect(BOX, fill('#E8C58E'));
  for (let x = LEFT; x < -LEFT; x += 12) canvas.drawRect(Skia.XYWHRect(x, TOP, 5, WINDOW.height), fill('#DDB478', 0.7));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(4, -106, 44, 34), 2, 2), fill('#6E4A78', 0.35, 3));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(2, -109, 44, 34), 2, 2), fill('#8A5BA8'));
  canvas.drawRect(Skia.XYWHRect(6, -105, 36, 26), fill('#A8D3E0'));
  canvas.drawPath(shape('M6 -86 Q15 -90 24 -86 T42 -86 V-79 H6Z'), fill('#4F86B4'));
  canvas.drawPath(shape('M24 -101 V-89 H34Z M22 -98 V-89 H14Z'), fill('#FFF8EA'));
  canvas.drawPath(shape('M13 -88 H35 L31 -84 H17Z'), fill('#E0604C'));
  const top = DESK.y + 2;
  const desk = across(
    [0, top],
    [0, FOOT],
    [
      [0, '#C9824C'],
      [0.25, '#A9653A'],
      [1, '#7C4528'],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(LEFT, top, WINDOW.width, FOOT - top), desk);
  canvas.drawRect(Skia.XYWHRect(LEFT, top, WINDOW.width, 1.2), fill('#F0B27C', 0.8));
}

/** Hills in the evening, with a line between two tunnels. */
function paintHills(canvas: SkCanvas) {
  const sky = across(
    [0, TOP],
    [0, RAILS],
    [
      [0, '#6E86C8'],
      [0.55, '#C3A6D4'],
      [1, '#FFD3A0'],
    ],
  );
  canvas.drawRect(BOX, sky);
  canvas.drawCircle(66, -92, 8, fill('#FFF3D0'));
  canvas.drawPath(
    shape(`M${LEFT} -62 C-80 -82 -50 -78 -24 -62 C4 -80 34 -84 62 -66 C80 -76 96 -76 106 -70 V${FOOT} H${LEFT}Z`),
    fill('#8FA9A0'),
  );
  canvas.drawPath(shape(`M${LEFT} -50 C-70 -60 -40 -54 -10 -52 C30 -66 70 -56 106 -52 V${FOOT} H${LEFT}Z`), fill('#6F9A74'));
  canvas.drawRect(Skia.XYWHRect(LEFT, RAILS - 4, WINDOW.width, FOOT - RAILS + 4), fill('#B98F62'));
  for (let x = LEFT + 4; x < -LEFT; x += 9) canvas.drawRect(Skia.XYWHRect(x, RAILS - 1, 5, 5), fill('#7B5236'));
  canvas.drawRect(Skia.XYWHRect(LEFT, RAILS - 1, WINDOW.width, 1.8), fill('#E6E3EE'));
  canvas.drawRect(Skia.XYWHRect(LEFT, RAILS + 0.8, WINDOW.width, 1), fill('#3E3550', 0.6));
}

function paintTunnels(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    const rock = shape(`M${110 * side} ${TOP + 18} C${84 * side} ${TOP + 22} ${80 * side} -60 ${82 * side} ${RAILS + 2} H${110 * side}Z`);
    canvas.drawPath(rock, fill('#3A2E3E', 0.4, 3));
    canvas.drawPath(
      rock,
      across(
        [80 * side, 0],
        [108 * side, 0],
        [
          [0, '#A39AA6'],
          [0.35, '#7E7686'],
          [1, '#534A60'],
        ],
      ),
    );
    for (let n = 0; n < 7; n++) {
      const [x, y] = [(88 + 14 * hash01(n)) * side, -84 + 8 * n];
      canvas.drawOval(oval(x, y, 5, 2.4), fill('#4E7A56', 0.75));
    }
  }
}

/** A garden at night. */
function paintGarden(canvas: SkCanvas) {
  const sky = across(
    [0, TOP],
    [0, FOOT],
    [
      [0, '#28305E'],
      [0.7, '#46568C'],
      [1, '#3C6070'],
    ],
  );
  canvas.drawRect(BOX, sky);
  for (let n = 0; n < 26; n++)
    canvas.drawCircle(LEFT + WINDOW.width * hash01(n), TOP + 52 * hash01(n + 0.5), 0.5 + 0.5 * hash01(3 * n), fill('#FFFFFF', 0.7));
  canvas.drawPath(
    shape(`M${LEFT} -44 C-86 -62 -66 -46 -52 -42 C-30 -50 -10 -40 10 -42 C40 -54 64 -40 80 -50 C92 -60 100 -50 106 -48 V${FOOT} H${LEFT}Z`),
    fill('#20405A'),
  );
  for (let n = 0; n < 60; n++) {
    const [x, lean] = [LEFT + 3.6 * n, 6 * (hash01(n) - 0.5)];
    canvas.drawPath(
      polygon([
        [x - 1.4, FOOT],
        [x + lean, FOOT - 9 - 13 * hash01(2 * n)],
        [x + 1.4, FOOT],
      ]),
      fill(n % 2 ? '#173449' : '#1D4652'),
    );
  }
  for (let n = 0; n < 9; n++)
    canvas.drawCircle(-96 + 24 * n + 6 * hash01(n), FOOT - 13 - 8 * hash01(4 * n), 2.6, fill(n % 2 ? '#E9C6F0' : '#F4F0FF', 0.85));
}

/** Half of a moth: mirrored and narrowed it flies. */
function paintWing(canvas: SkCanvas) {
  canvas.drawPath(shape('M0 0 C3 -8 12 -9 12 -4 C12 0 6 2 1 2Z'), fill('#F2E2C4'));
  canvas.drawPath(shape('M0 1 C5 1 9 4 7 8 C5 10 1 6 0 3Z'), fill('#DCC29A'));
  canvas.drawCircle(8, -4, 1.4, fill('#9A6A48'));
  canvas.drawOval(oval(0, 1, 1.3, 4.6), fill('#8A6A50'));
}

function paintSheet(canvas: SkCanvas) {
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-11, -14, 22, 28), 1, 1), fill('#FFFDF4'));
  canvas.drawRect(Skia.XYWHRect(-11, -14, 22, 28), line('#C9C0D4', 0.7, 0.8));
  for (let n = 0; n < 7; n++) canvas.drawRect(Skia.XYWHRect(-7.5, -9 + 3 * n, n === 6 ? 7 : 12 + (n % 3), 1), fill('#8D86B4', 0.75));
  canvas.drawCircle(6, 9, 2.6, line('#E0604C', 0.9, 0.8));
}

export function paintScenery(image: SkImage, dark: boolean, unit: number): Scenery {
  const { places } = placeToys();
  const detail = 2.2 * unit;
  const back = (paint: (canvas: SkCanvas) => void) =>
    paintStill(
      [LEFT, TOP, WINDOW.width, WINDOW.height],
      (canvas) => {
        canvas.clipRRect(FRAME, ClipOp.Intersect, true);
        paint(canvas);
        // The wall is thick: its edge throws a shadow into the opening.
        canvas.translate(3, 5);
        canvas.drawDRRect(
          Skia.RRectXY(Skia.XYWHRect(LEFT - 40, TOP - 40, WINDOW.width + 80, WINDOW.height + 80), 0, 0),
          FRAME,
          fill('#1A1030', 0.6, 5),
        );
      },
      detail,
    );
  return {
    backs: { fan: back(paintStudy), train: back(paintHills), moths: back(paintGarden) },
    tunnels: paintStill([LEFT, TOP, WINDOW.width, WINDOW.height], paintTunnels, detail),
    image,
    toys: Object.fromEntries(
      TOY_NAMES.map((name) => [name, pieceOf(places[name].x, places[name].y, places[name].width, places[name].height, TOY_DETAIL)]),
    ) as Record<Toy, Piece>,
    pieces: newPieces(image, 16),
    sheet: paintStill([-13, -16, 26, 32], paintSheet, detail),
    wing: paintStill([-3, -11, 17, 23], paintWing, 2 * detail),
    puff: newSoft('#F4EEF8', 40),
    shade: newSoft('#1A0C28', 30),
    glow: newSoft('#FFD98A', 60, BlendMode.Screen),
    dusk: fill(dark ? '#0E0A1E' : '#241B40'),
    lamp: fill('#FFE08A'),
    over: newPaint(),
    cord: line('#2A2140', 1.4),
    night: dark ? 0.22 : 0,
  };
}

export function freeScenery({ image, backs, tunnels, sheet, wing, puff, shade, glow }: Scenery) {
  'worklet';
  image.dispose();
  for (const still of [backs.fan, backs.train, backs.moths, tunnels, sheet, wing, puff.spot, shade.spot, glow.spot]) still.image.dispose();
}

const DAY = [1, 1, 1];

function drawFan(canvas: SkCanvas, { way, sheets }: Machine, { toys, pieces, sheet, over, shade }: Scenery) {
  'worklet';
  const [x, y] = [-52, -72];
  drawSoft(canvas, x + 6, y + 8, 42, 0.4, shade);
  putPiece(pieces, toys.stand, x, y + 30, 1, DAY);
  putPiece(pieces, toys.rotor, x, y, 1, DAY, 1, 2 * Math.PI * way);
  putPiece(pieces, toys.cage, x, y, 1, DAY);
  drawPieces(canvas, pieces);
  drawSoft(canvas, DESK.x + 3, DESK.y + 3, 20, 0.5, shade);
  canvas.save();
  canvas.translate(DESK.x, DESK.y);
  canvas.scale(1, 0.16); // they lie
  for (let n = 0; n < sheets; n++) drawStamp(canvas, sheet, 1.6 * Math.sin(7 * n), -7 * n, 1.25, over, 4 * Math.sin(5 * n));
  canvas.restore();
  putPiece(pieces, toys.stone, DESK.x + 34, DESK.y - 3, 0.9, DAY);
  drawPieces(canvas, pieces);
}

const WAGONS = ['engine', 'apples', 'fir', 'snail'] as const;
/** From the middle of a toy down to its rails. */
const FEET = { engine: 20, apples: 17, fir: 22, snail: 19 } as const;
const HOUSES = [
  [-58, -60, 0.62],
  [-28, -58, 0.72],
  [48, -64, 0.66],
] as const;

function drawTrain(canvas: SkCanvas, { way, power }: Machine, lit: number, { toys, pieces, lamp, tunnels, over }: Scenery) {
  'worklet';
  for (const [x, y, size] of HOUSES) putPiece(pieces, toys.house, x, y, size, DAY);
  drawPieces(canvas, pieces);
  // Somebody comes home with every fourth switch.
  for (let window = 0; window < 6; window++) {
    const [x, y, size] = HOUSES[window >> 1];
    lamp.setAlphaf(Math.min(1, Math.max(0, lit / 4 - window)));
    const side = window % 2 ? 6 : -6;
    canvas.drawRect({ x: x + (side - 3.4) * size, y: y + 3 * size, width: 6.8 * size, height: 8 * size }, lamp);
  }
  const engine = engineAt(way);
  for (let n = 0; n < WAGONS.length; n++) {
    const rocks = 0.5 * power * Math.sin(0.5 * way + 2 * n);
    putPiece(pieces, toys[WAGONS[n]], engine - TRAIN[n], RAILS - FEET[WAGONS[n]] + rocks, 1, DAY);
  }
  drawPieces(canvas, pieces);
  drawStill(canvas, tunnels, over);
}

function drawLamp(canvas: SkCanvas, lit: number, { toys, pieces, glow, cord }: Scenery) {
  'worklet';
  const bright = lit / 24;
  drawSoft(canvas, BULB.x, BULB.y + 6, 30 + 80 * bright, 0.15 + 0.8 * bright, glow);
  canvas.drawLine(BULB.x, TOP, BULB.x, BULB.y - 32, cord);
  drawSoft(canvas, BULB.x, BULB.y, 12, 0.3 + bright, glow);
  putPiece(pieces, toys.shade, BULB.x, BULB.y - 17, 0.8, DAY);
  drawPieces(canvas, pieces);
}

/** What stands in the window. The canvas stands in the middle of the big plate, in units. */
export function drawMachine(canvas: SkCanvas, machine: Machine, lit: number, scenery: Scenery) {
  'worklet';
  const { backs, over, dusk, night } = scenery;
  canvas.save();
  canvas.clipRRect(FRAME, ClipOp.Intersect, true);
  drawStill(canvas, backs[machine.scene], over);
  if (machine.scene === 'fan') drawFan(canvas, machine, scenery);
  else if (machine.scene === 'train') drawTrain(canvas, machine, lit, scenery);
  dusk.setAlphaf(night + 0.52 * (1 - Math.min(1, lit / 12)));
  canvas.drawRect(BOX, dusk);
  if (machine.scene === 'moths') drawLamp(canvas, lit, scenery);
  canvas.restore();
}

const SIDES = [-1, 1];

function drawMoth(canvas: SkCanvas, { x, y, vx, vy, seed }: Flier, way: number, still: boolean, { wing, over, shade }: Scenery) {
  'worklet';
  const flies = !still && Math.abs(vx) + Math.abs(vy) > 6;
  const open = flies ? 0.25 + 0.75 * Math.abs(Math.sin(23 * way + 40 * seed + 0.3 * x)) : 0.82;
  drawSoft(canvas, x + 4, y + 7, 9, 0.22, shade);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(flies ? Math.max(-40, Math.min(40, 0.4 * vx)) : 60 * (hash01(seed) - 0.5), 0, 0);
  for (const side of SIDES) {
    canvas.save();
    canvas.scale(0.62 * side * open, 0.62);
    drawStill(canvas, wing, over);
    canvas.restore();
  }
  canvas.restore();
}

/** What has left the window, over the whole wall. The canvas stands as for the machine. */
export function drawFliers(canvas: SkCanvas, { scene, fliers, way }: Machine, still: boolean, scenery: Scenery) {
  'worklet';
  const { sheet, over, puff, shade } = scenery;
  for (const flier of fliers) {
    const { x, y, age, turn } = flier;
    if (scene === 'moths') drawMoth(canvas, flier, way, still, scenery);
    else if (scene === 'train') {
      const t = age / PUFF_SECONDS;
      drawSoft(canvas, x, y, 9 + 22 * t, 0.8 * Math.min(1, 8 * t) * (1 - t), puff);
    } else {
      const curl = 0.55 + 0.45 * Math.cos(2.7 * age + 9 * flier.seed);
      drawSoft(canvas, x + 10, y + 16, 17, 0.28, shade);
      canvas.save();
      canvas.translate(x, y);
      canvas.rotate(57 * turn, 0, 0);
      canvas.scale(1.1, 0.35 + 0.75 * curl);
      drawStill(canvas, sheet, over);
      canvas.restore();
    }
  }
}
