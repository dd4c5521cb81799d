import { BlendMode, ClipOp, FillType, type SkCanvas, Skia, type SkRect } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, polygon, type Stop } from '@/kit/canvas/brush';
import { PAINTED, ROOM } from '@/mini-apps/sleep/cozy-window/pictures';
import { paintBelow } from './below';
import { box, inBothLights, rounded } from './sheet';
import { byLamp } from './surfaces';

const { wx, wy, ww, wh, ft, mt, midX, midY, gx, gy, gw, gh, sillY, lampX, lampY } = PAINTED;

/** The glass between the frame and the bars. */
function panes(): SkRect[] {
  const half = mt / 2;
  const [left, right] = [midX - half - gx, gx + gw - midX - half];
  const [upper, lower] = [midY - half - gy, gy + gh - midY - half];
  return [
    box(gx, gy, left, upper),
    box(midX + half, gy, right, upper),
    box(gx, midY + half, left, lower),
    box(midX + half, midY + half, right, lower),
  ];
}

function pathOf(rects: readonly SkRect[]) {
  const path = Skia.PathBuilder.Make();
  for (const rect of rects) path.addRect(rect);
  return path.setFillType(FillType.EvenOdd).detach();
}

const GLASS = panes();
const WINDOW = box(wx, wy, ww, wh);
const WHOLE = box(0, 0, ROOM.width, ROOM.height);
const PATHS = {
  wall: pathOf([WHOLE, WINDOW]),
  frame: pathOf([WINDOW, ...GLASS]),
  glass: pathOf(GLASS),
  sillTop: polygon([
    [wx - 14, sillY],
    [wx + ww + 14, sillY],
    [wx + ww + 24, sillY + 16],
    [wx - 24, sillY + 16],
  ]),
};
const SILL_FRONT = rounded(wx - 24, sillY + 16, ww + 48, 17, 3);

const WOOD = { scale: 0.35, colour: [1.2, 1.02, 0.88], shine: 0.1 } as const;

const paintWall = (canvas: SkCanvas, lampOn: boolean) =>
  canvas.drawPath(PATHS.wall, byLamp('wall-plaster', lampOn, { scale: 0.45, colour: [0.8, 0.6, 0.47], bumpiness: 0.55 }));

function paintWood(canvas: SkCanvas, lampOn: boolean) {
  // Uprights run through, rails lie between them, each with the grain along its length.
  inside(canvas, PATHS.frame, () => {
    const rail = byLamp('walnut', lampOn, { ...WOOD, across: true });
    for (const [y, height] of [
      [wy, ft],
      [midY - mt / 2, mt],
      [wy + wh - ft, ft],
    ])
      canvas.drawRect(box(wx, y, ww, height), rail);
    const upright = byLamp('walnut', lampOn, WOOD);
    for (const [x, width] of [
      [wx, ft],
      [wx + ww - ft, ft],
      [midX - mt / 2, mt],
    ])
      canvas.drawRect(box(x, wy, width, wh), upright);
    const joint = line('#120904', 0.8, 0.55);
    for (const x of [wx + ft, wx + ww - ft]) {
      canvas.drawLine(x, wy, x, wy + ft, joint);
      canvas.drawLine(x, wy + wh - ft, x, wy + wh, joint);
    }
    for (const y of [midY - mt / 2, midY + mt / 2]) canvas.drawLine(midX - mt / 2, y, midX + mt / 2, y, line('#120904', 0.7, 0.4));
  });
  canvas.drawPath(PATHS.sillTop, byLamp('walnut', lampOn, { scale: 0.35, across: true, colour: [2.7, 2.2, 1.8], shine: 0.5 }));
  canvas.drawRRect(SILL_FRONT, byLamp('walnut', lampOn, { scale: 0.35, across: true, colour: [1.3, 1.08, 0.9], shine: 0.15 }));
}

/** A moulding around each pane: it catches the lamp where it looks down and to the right. The frame throws its shadow on the glass. */
function paintPane(canvas: SkCanvas, pane: SkRect, edge: string, lampOn: boolean) {
  const { x, y, width, height } = pane;
  const [right, bottom, out] = [x + width, y + height, 3.4];
  const corners = [
    [x, y],
    [right, y],
    [right, bottom],
    [x, bottom],
  ] as const;
  const outer = [
    [x - out, y - out],
    [right + out, y - out],
    [right + out, bottom + out],
    [x - out, bottom + out],
  ] as const;
  const sides = [
    ['#070305', 0.5],
    ['#070305', 0.4],
    [edge, lampOn ? 0.2 : 0.1],
    [edge, lampOn ? 0.16 : 0.06],
  ] as const;
  for (const [i, [ink, opacity]] of sides.entries()) {
    const next = (i + 1) % 4;
    canvas.drawPath(polygon([outer[i], outer[next], corners[next], corners[i]]), fill(ink, opacity));
  }
  canvas.drawRect(box(x - 1.5, y - 1.5, width + 3, height + 3), line(edge, 0.8, lampOn ? 0.2 : 0.1));
  canvas.save();
  canvas.clipRect(pane, ClipOp.Intersect, true);
  canvas.drawRect(box(x + 1.5, y + 1.5, width - 3, height - 3), line('#05060E', 4, 0.6, 3));
  canvas.restore();
}

/** A plate on the upright bar. */
function paintLatch(canvas: SkCanvas, lampOn: boolean) {
  const y = midY + mt / 2 + 2;
  const [bright, brass, dark] = lampOn ? ['#F2D79A', '#C9A86A', '#6E5226'] : ['#6F6C74', '#4A4540', '#241F1D'];
  const metal: Stop[] = [
    [0, bright],
    [0.45, brass],
    [1, dark],
  ];
  canvas.drawRRect(rounded(midX - 7, y + 1.4, 14, 6, 2), fill('#000000', 0.45, 1.4));
  canvas.drawRRect(rounded(midX - 7, y, 14, 6, 2), across([0, y], [0, y + 6], metal));
  canvas.drawCircle(midX, y + 3, 1.1, fill(dark));
}

function paintSill(canvas: SkCanvas, edge: string, lampOn: boolean) {
  const [left, wide] = [wx - 24, ww + 48];
  const below: Stop[] = [
    [0, '#000000', 0.5],
    [0.4, '#000000', 0.16],
    [1, '#000000', 0],
  ];
  inside(canvas, PATHS.sillTop, () => canvas.drawRect(box(left, sillY, wide, 16), across([0, sillY], [0, sillY + 16], below)));
  const front: Stop[] = [
    [0, '#000000', 0.12],
    [0.75, '#000000', 0.4],
    [1, '#000000', 0.68],
  ];
  canvas.drawRRect(SILL_FRONT, across([0, sillY + 16], [0, sillY + 33], front));
  const shine: Stop[] = [
    [0, edge, 0.1],
    [0.84, edge, lampOn ? 0.6 : 0.2],
    [1, edge, 0.25],
  ];
  canvas.drawRRect(rounded(left + 1, sillY + 15.8, wide - 2, 1.3, 0.6), across([left, 0], [left + wide, 0], shine));
}

/** The pane gives back a faint second lamp, and the air around the lamp shines. */
function paintLampLight(canvas: SkCanvas) {
  const reflection: Stop[] = [
    [0, '#FFBE78', 0.22],
    [0.5, '#FFB070', 0.09],
    [1, '#FFAA64', 0],
  ];
  inside(canvas, PATHS.glass, () => canvas.drawPaint(around([lampX - 20, lampY + 30], 150, reflection)));
  const halo: Stop[] = [
    [0, '#FFBA6E', 0.42],
    [0.2, '#FFB068', 0.24],
    [0.5, '#FFA05A', 0.08],
    [1, '#FF8C50', 0],
  ];
  canvas.drawPaint(around([lampX, lampY + 4], 170, halo, BlendMode.Screen));
}

/** All that never moves, but for what stands on the sill. The panes are holes. */
export const room = inBothLights(ROOM, (canvas, lampOn) => {
  const edge = lampOn ? '#FFE2BC' : '#9FB0E0';
  paintWall(canvas, lampOn);
  paintBelow(canvas, lampOn);
  paintWood(canvas, lampOn);
  for (const pane of GLASS) paintPane(canvas, pane, edge, lampOn);
  canvas.drawRect(WINDOW, line('#1A0F08', 1.5, 0.7));
  paintLatch(canvas, lampOn);
  paintSill(canvas, edge, lampOn);
  if (lampOn) paintLampLight(canvas);
});
