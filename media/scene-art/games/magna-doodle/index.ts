import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BODY, CELL, HANDLE, HIGH, PICTURE, THINGS, TRACK, WIDE } from '@/engine/games/magna-doodle/board';
import { combPath, TILE_HIGH, TILE_WIDE } from '@/engine/games/magna-doodle/dust';
import { across, fill, inside, line, onto, type Stop, shape } from '@/kit/canvas/brush';
import { pictureOf } from '../../picture';

const LOOKS = {
  light: {
    plastic: ['#7186C2', '#5469A6', '#43568F', '#2E3D6C'],
    shine: 0.75,
    pane: ['#FBF2DF', '#F5EAD3', '#EADBBD'],
    comb: ['#A98F66', '#FFFFFF'],
    red: ['#FF9C8A', '#F0695A', '#CF473D', '#8E2A27'],
    white: ['#FFFFFF', '#EDE7E0', '#B9AFA8'],
    gleam: 0.55,
  },
  dark: {
    plastic: ['#4A5D98', '#374A80', '#293863', '#151D3A'],
    shine: 0.38,
    pane: ['#DCCBA6', '#C6B38D', '#A28E6C'],
    comb: ['#6E5A3A', '#EBDDBC'],
    red: ['#C96A5C', '#AE473D', '#85302B', '#4A1816'],
    white: ['#CFC7BD', '#A79F95', '#6B645E'],
    gleam: 0.2,
  },
};

type Look = (typeof LOOKS)['light'];
type Box = { x: number; y: number; width: number; height: number };

const round = ({ x, y, width, height }: Box, radius: number, grow = 0) =>
  Skia.RRectXY(Skia.XYWHRect(x - grow, y - grow, width + 2 * grow, height + 2 * grow), radius + grow, radius + grow);
const outline = (box: Box, radius: number) => Skia.PathBuilder.Make().addRRect(round(box, radius)).detach();
/** Colours at even distances. */
const evenStops = (inks: readonly string[]) => inks.map((ink, i): Stop => [i / (inks.length - 1), ink]);

function drawHandle(canvas: SkCanvas, { plastic, shine }: Look) {
  const arch = shape(HANDLE);
  canvas.save();
  canvas.translate(0, 5);
  canvas.drawPath(arch, line(plastic[3], 18));
  canvas.translate(0, -5);
  canvas.drawPath(arch, line(plastic[2], 18));
  canvas.translate(-0.8, -1.4);
  canvas.drawPath(arch, line(plastic[1], 13.5, 1, 1.4));
  canvas.translate(-0.8, -1.6);
  canvas.drawPath(arch, line(plastic[0], 6.5, 0.9, 2));
  canvas.translate(-0.6, -1.4);
  canvas.drawPath(arch, line('#FFFFFF', 1.8, 0.55 * shine, 0.9));
  canvas.restore();
}

function drawPlastic(canvas: SkCanvas, { plastic, shine }: Look) {
  const { x, y, width, height, corner, thick } = BODY;
  canvas.drawRRect(round({ ...BODY, y: y + thick }, corner), fill(plastic[3]));
  const face = across(
    [x, y],
    [x + width * 0.5, y + height],
    [
      [0, plastic[0]],
      [0.22, plastic[1]],
      [1, plastic[2]],
    ],
  );
  canvas.drawRRect(round(BODY, corner), face);
  inside(canvas, outline(BODY, corner), () => {
    // Round edges: light where they face the window, shade where they turn away.
    canvas.drawRRect(round({ ...BODY, x: x + 2.5, y: y + 3 }, corner), line('#FFFFFF', 5, 0.34 * shine, 2.4));
    canvas.drawRRect(round({ ...BODY, x: x - 2.5, y: y - 3 }, corner), line(plastic[3], 6, 0.65, 3));
    for (const [gx, gy, long] of [
      [x + 13, y + 12, 13],
      [x + width - 22, y + 9, 7],
    ]) {
      canvas.drawLine(gx, gy + long * 0.4, gx + long, gy, line('#FFFFFF', 4.4, shine, 1.1));
    }
  });
}

/** The milky pane with the honeycomb behind it. */
function drawPane(canvas: SkCanvas, { pane: milk, plastic, comb, shine }: Look) {
  const pane = { x: 0, y: 0, width: WIDE, height: HIGH };
  canvas.drawRRect(round(pane, 9, 3.5), fill(plastic[3], 0.9));
  canvas.drawRRect(round({ ...pane, x: 1, y: 1.6 }, 9, 3), line('#FFFFFF', 1.2, 0.4 * shine, 0.5));
  canvas.drawRRect(round(pane, 9), across([0, 0], [WIDE, HIGH], evenStops(milk)));
  inside(canvas, outline(pane, 9), () => {
    const path = combPath();
    const [shade, light] = [line(comb[0], 0.9, 0.3), line(comb[1], 0.7, 0.5)];
    for (let top = -1; top * TILE_HIGH < HIGH + CELL; top++) {
      for (let left = -1; left * TILE_WIDE < WIDE; left++) {
        canvas.save();
        canvas.translate(left * TILE_WIDE, top * TILE_HIGH);
        canvas.drawPath(path, shade);
        canvas.translate(0.7, 0.8);
        canvas.drawPath(path, light);
        canvas.restore();
      }
    }
    canvas.drawRRect(round(pane, 9, 2), line(plastic[3], 9, 0.34, 4.5));
    canvas.drawRRect(round({ ...pane, x: 3, y: 4 }, 9, 3), line(plastic[3], 6, 0.3, 3.5));
  });
}

function drawTrack(canvas: SkCanvas, { plastic, pane, shine }: Look) {
  const slot = { x: -3, y: TRACK - 7, width: WIDE + 6, height: 14 };
  canvas.drawRRect(round({ ...slot, y: slot.y + 1.4 }, 7, 2), fill('#FFFFFF', 0.3 * shine, 0.7));
  canvas.drawRRect(round(slot, 7, 2), fill(plastic[3]));
  canvas.drawRRect(
    round(slot, 7),
    across(
      [0, slot.y],
      [0, slot.y + 14],
      [
        [0, pane[2]],
        [0.35, pane[0]],
        [1, pane[1]],
      ],
    ),
  );
  inside(canvas, outline(slot, 7), () => canvas.drawRRect(round({ ...slot, y: slot.y - 2 }, 7, 1), line(plastic[3], 5, 0.5, 2)));
}

/** The knob of the slide, around its middle. */
function drawKnob(canvas: SkCanvas, { red, gleam }: Look) {
  const body = { x: -21, y: -19, width: 42, height: 38 };
  canvas.drawRRect(round({ ...body, x: -18, y: -13 }, 11), fill('#0E1530', 0.5, 5));
  canvas.drawRRect(round({ ...body, y: -15 }, 11), fill(red[3]));
  canvas.drawRRect(
    round(body, 11),
    across(
      [-16, -20],
      [16, 20],
      [
        [0, red[0]],
        [0.4, red[1]],
        [1, red[2]],
      ],
    ),
  );
  for (const x of [-8, 0, 8]) {
    canvas.drawLine(x, -8, x, 8, line(red[3], 3, 0.55, 0.6));
    canvas.drawLine(x + 1.5, -8, x + 1.5, 8, line(red[0], 1.2, 0.7));
  }
  canvas.drawLine(-13, -13.5, -3, -14.5, line('#FFFFFF', 2.8, gleam, 0.8));
}

/** Everything that a hand holds lies to the lower right of where it draws. */
function tilted(canvas: SkCanvas, draw: () => void) {
  canvas.save();
  canvas.rotate(45, 0, 0);
  draw();
  canvas.restore();
}

const PEN_LONG = 104;

/** The pen, with its tip at (0, 0). */
function drawPen(canvas: SkCanvas, { red, white, gleam }: Look) {
  const shaft = { x: 13, y: -11, width: PEN_LONG - 13, height: 22 };
  canvas.save();
  canvas.translate(4, 8);
  tilted(canvas, () => canvas.drawRRect(round({ ...shaft, x: 4, width: PEN_LONG - 4 }, 10), fill('#3A2208', 0.42, 4)));
  canvas.restore();
  tilted(canvas, () => {
    const roundly = (inks: readonly string[], half: number) => across([0, -half], [0, half], evenStops(inks));
    const tip = Skia.PathBuilder.Make();
    tip.moveTo(16, -7);
    tip.quadTo(2, -5, 0, 0);
    tip.quadTo(2, 5, 16, 7);
    tip.close();
    canvas.drawPath(tip.detach(), roundly([white[0], white[1], white[2]], 7));
    canvas.drawRRect(round(shaft, 11), roundly([red[1], red[0], red[1], red[2], red[3]], 11));
    canvas.drawLine(24, -5.2, PEN_LONG - 14, -5.2, line('#FFFFFF', 2.6, 0.9 * gleam, 1.2));
    canvas.drawCircle(PEN_LONG - 11, -4, 3.4, fill('#FFFFFF', gleam, 1.2));
  });
}

/** A horseshoe magnet, with (0, 0) between its poles. */
function drawMagnet(canvas: SkCanvas, { red, white, gleam }: Look) {
  const shoe = Skia.PathBuilder.Make();
  shoe.moveTo(2, -14);
  shoe.lineTo(26, -14);
  shoe.cubicTo(46, -14, 46, 14, 26, 14);
  shoe.lineTo(2, 14);
  const horse = shoe.detach();
  const thick = (ink: string, wide: number, opacity = 1, blur = 0) => {
    const paint = line(ink, wide, opacity, blur);
    paint.setStrokeCap(0);
    return paint;
  };
  canvas.save();
  canvas.translate(4, 8);
  tilted(canvas, () => canvas.drawPath(horse, thick('#3A2208', 14, 0.45, 4)));
  canvas.restore();
  canvas.save();
  canvas.translate(0.6, 3);
  tilted(canvas, () => canvas.drawPath(horse, thick(red[3], 14)));
  canvas.restore();
  tilted(canvas, () => {
    canvas.drawPath(horse, thick(red[1], 14));
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(-4, -30, 16, 60), 1, true);
    canvas.drawPath(horse, thick(white[1], 14));
    canvas.restore();
  });
  canvas.save();
  canvas.translate(-1, -2);
  tilted(canvas, () => canvas.drawPath(horse, onto(thick('#FFFFFF', 4.5, 0.9 * gleam, 1.6))));
  canvas.restore();
}

const DRAW = {
  board(canvas: SkCanvas, look: Look) {
    drawHandle(canvas, look);
    drawPlastic(canvas, look);
    drawPane(canvas, look);
    drawTrack(canvas, look);
  },
  knob: drawKnob,
  pen: drawPen,
  magnet: drawMagnet,
};

const picture = (look: Look) =>
  pictureOf(PICTURE, 84, (canvas) => {
    for (const name of ['board', 'knob', 'pen', 'magnet'] as const) {
      const { at, box } = THINGS[name];
      canvas.save();
      canvas.translate(at[0] - box[0], at[1] - box[1]);
      // Each thing in a layer of its own: its light falls on nothing else.
      canvas.clipRect(Skia.XYWHRect(box[0], box[1], box[2], box[3]), 1, true);
      canvas.saveLayer();
      DRAW[name](canvas, look);
      canvas.restore();
      canvas.restore();
    }
  });

export const pictures = { 'magnetic-board': picture(LOOKS.light), 'magnetic-board-dark': picture(LOOKS.dark) };
