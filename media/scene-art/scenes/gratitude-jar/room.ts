import { readFileSync } from 'node:fs';
import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint, placed, type Stop } from '@/kit/canvas/brush';
import { type TextureName, textureArt } from '@/kit/look/art';
import { rng } from '@/kit/numbers/random';
import { STAR_FILLS, STAR_INKS } from '@/mini-apps/mind/gratitude-jar/data';
import { placeJar } from '@/mini-apps/mind/gratitude-jar/layout';
import { JAR } from '@/mini-apps/mind/gratitude-jar/sim';
import { GRAIN, REFRACT, SCENERY } from './shaders';

/** The phone that the room was composed on. Everything here is in its points. */
const PHONE = placeJar({ width: 412, height: 793 });
const { width, height, tableY, ox, oy, s, foldX } = PHONE;

const WALL = { tint: [0.5, 0.38, 0.38, 1], scale: 0.6 };
const WOOD = { tint: [0.85, 0.7, 0.6, 1], scale: 0.5 };

const texture = (name: TextureName, scale: number): SkShader[] => {
  const { map, normal } = textureArt[name];
  return [map, normal].map((file) => {
    // In this workshop a picture of the app is the name of its file.
    const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(String(file)))));
    if (!image) throw new Error(`${file} cannot be read`);
    const size = Skia.Matrix().scale(scale, scale);
    return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size);
  });
};

const surfaces = () => [...texture('wall-plaster', WALL.scale), ...texture('walnut', WOOD.scale)];

/** From jar units to the phone's points. */
function onPhone(canvas: SkCanvas) {
  canvas.scale(1 / s, 1 / s);
  canvas.translate(-ox, -oy);
}

/** The jar's outline in jar units. Open, it leaves out the mouth. */
export function jarPath(closed: boolean) {
  const { w, floor, corner, shoulderTop, shoulderBottom, neckL, neckR } = JAR;
  const path = Skia.PathBuilder.Make();
  path.moveTo(neckL, 2).lineTo(neckL, shoulderTop).cubicTo(neckL, 24, 0, 22, 0, shoulderBottom);
  path
    .lineTo(0, floor - corner)
    .quadTo(0, floor, corner, floor)
    .lineTo(w - corner, floor)
    .quadTo(w, floor, w, floor - corner);
  path.lineTo(w, shoulderBottom).cubicTo(w, 22, neckR, 24, neckR, shoulderTop).lineTo(neckR, 2);
  return (closed ? path.close() : path).detach();
}

/** All that never moves behind the stars. */
export function drawRoom(canvas: SkCanvas) {
  onPhone(canvas);
  const scene = newPaint();
  scene.setShader(SCENERY.makeShaderWithChildren([tableY, ...WALL.tint, ...WOOD.tint], surfaces()));
  canvas.drawPaint(scene);
  drawDusk(canvas);
  drawMoonlight(canvas);
  drawLampLight(canvas);
  drawTable(canvas);
  const grain = newPaint();
  grain.setShader(GRAIN.makeShader([0.035]));
  canvas.drawPaint(grain);
}

/** The same seen through the jar. */
export function drawBack(canvas: SkCanvas) {
  inside(canvas, jarPath(true), () => {
    onPhone(canvas);
    const glass = newPaint();
    const box = [ox, oy, ox + JAR.w * s, oy + JAR.floor * s];
    glass.setShader(REFRACT.makeShaderWithChildren([...box, tableY, ...WALL.tint, ...WOOD.tint, 0], surfaces()));
    canvas.drawPaint(glass);
    // The moonlight is bent as the wall is.
    canvas.save();
    canvas.translate(foldX, 0);
    canvas.scale(1 / 0.9, 1);
    canvas.translate(-foldX, 0);
    drawMoonlight(canvas);
    canvas.restore();
    // A jar is darker inside, most of all low down.
    const depth: Stop[] = [
      [0, '#14080E', 0],
      [1, '#14080E', 0.42],
    ];
    canvas.drawPaint(across([0, oy], [0, oy + 170 * s], depth));
  });
}

/** The moon looks in by a window that nobody sees, past a twig. */
function drawMoonlight(canvas: SkCanvas) {
  const pane = width * 0.2;
  const layer = newPaint(BlendMode.Screen);
  layer.setAlphaf(0.27);
  layer.setImageFilter(Skia.ImageFilter.MakeBlur(3.5, 3.5, TileMode.Decal, null));
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(-width, -height, 3 * width, height + tableY), ClipOp.Intersect, true);
  canvas.saveLayer(layer);
  canvas.concat([1, 0, width * 0.07, 0.34, 1, tableY * 0.12, 0, 0, 1]);
  const light = across(
    [0, 0],
    [0, pane * 4.3],
    [
      [0, '#7392D0'],
      [1, '#3F5796'],
    ],
  );
  for (let row = 0; row < 3; row++) {
    for (let column = 0; column < 2; column++) {
      canvas.drawRect(Skia.XYWHRect(column * (pane + 7), row * (pane * 1.35 + 7), pane, pane * 1.35), light);
    }
  }
  drawTwig(canvas, pane);
  canvas.restore();
  canvas.restore();
}

/** It takes the light away where it hangs. */
function drawTwig(canvas: SkCanvas, pane: number) {
  const dark = newPaint(BlendMode.Clear);
  const stem = line('#000', 3.4);
  stem.setBlendMode(BlendMode.Clear);
  const twig = Skia.PathBuilder.Make()
    .moveTo(pane * 2.3, pane * 0.5)
    .cubicTo(pane * 1.5, pane * 0.9, pane * 1.1, pane * 1.7, pane * 0.25, pane * 2.3);
  canvas.drawPath(twig.detach(), stem);
  const rand = rng(11);
  for (let i = 0; i < 17; i++) {
    const t = i / 16;
    const turn = (((i % 2 ? 20 : 150) + 40 * rand()) * Math.PI) / 180;
    placed(canvas, [pane * (2.3 - 2.1 * t), pane * (0.5 + 1.9 * t ** 1.25)], turn, () => {
      const length = pane * (0.3 + 0.16 * rand());
      const leaf = Skia.PathBuilder.Make()
        .moveTo(0, 0)
        .quadTo(length * 0.5, -length * 0.32, length, 0)
        .quadTo(length * 0.5, length * 0.32, 0, 0);
      canvas.drawPath(leaf.close().detach(), dark);
    });
  }
}

function drawLampLight(canvas: SkCanvas) {
  const stops: Stop[] = [
    [0, 'rgba(255,190,120,0.16)'],
    [0.45, 'rgba(0,0,0,0)'],
    [1, 'rgba(10,5,12,0.6)'],
  ];
  canvas.drawPaint(around([foldX, oy + 90 * s], 0.75 * height, stops));
}

/** It is evening: only the wall around the jar is lit, and the table before it. */
function drawDusk(canvas: SkCanvas) {
  const middle = oy + 96 * s;
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(-width, -height, 3 * width, height + tableY), ClipOp.Intersect, true);
  canvas.translate(foldX, middle);
  canvas.scale(1, 1.3);
  const dusk: Stop[] = [
    [0, 'rgba(16,8,16,0.1)'],
    [0.42, 'rgba(16,8,16,0.34)'],
    [0.75, 'rgba(14,7,15,0.66)'],
    [1, 'rgba(12,6,14,0.8)'],
  ];
  canvas.drawPaint(around([0, 0], 0.82 * width, dusk));
  canvas.restore();

  canvas.save();
  canvas.clipRect(Skia.XYWHRect(-width, tableY, 3 * width, height), ClipOp.Intersect, true);
  canvas.save();
  canvas.translate(foldX, tableY + 20);
  canvas.scale(1, 0.42);
  const pool: Stop[] = [
    [0, 'rgba(255,190,120,0.16)'],
    [0.35, 'rgba(60,24,14,0.06)'],
    [1, 'rgba(14,6,10,0.74)'],
  ];
  canvas.drawPaint(around([0, 0], 0.74 * width, pool));
  canvas.restore();
  const near: Stop[] = [
    [0, 'rgba(12,5,8,0)'],
    [1, 'rgba(12,5,8,0.3)'],
  ];
  canvas.drawPaint(across([0, tableY], [0, height], near));
  canvas.restore();
}

function drawTable(canvas: SkCanvas) {
  // The far edge catches the lamp.
  canvas.drawRect(Skia.XYWHRect(-width, tableY, 3 * width, 3), fill('rgba(255,225,190,0.25)'));
  const under: Stop[] = [
    [0, '#000', 0.35],
    [1, '#000', 0],
  ];
  canvas.drawRect(Skia.XYWHRect(-width, tableY + 3, 3 * width, 18), across([0, tableY], [0, tableY + 21], under));
  drawStrips(canvas);
  drawPencil(canvas);
  // The jar's own shadow.
  canvas.save();
  canvas.translate(foldX, tableY + s);
  canvas.scale(1, 16 / 120);
  const shadow: Stop[] = [
    [0, '#000', 0.55],
    [0.5, '#000', 0.25],
    [1, '#000', 0],
  ];
  canvas.drawCircle(0, 0, 60 * s, around([0, 0], 60 * s, shadow));
  canvas.restore();
}

/** Draws what lies on the table, seen from a little above. */
function lying(canvas: SkCanvas, x: number, y: number, degrees: number, draw: () => void) {
  canvas.save();
  canvas.translate(x * width, tableY + y * (height - tableY));
  canvas.scale(0.98, 0.63);
  canvas.rotate(degrees, 0, 0);
  draw();
  canvas.restore();
}

/** Paper that waits to be written on. */
function drawStrips(canvas: SkCanvas) {
  const strips = [
    { x: 0.23, y: 0.56, turn: -14, colour: 4 },
    { x: 0.27, y: 0.63, turn: 3, colour: 7 },
    { x: 0.25, y: 0.7, turn: -6, colour: 1 },
  ];
  for (const { x, y, turn, colour } of strips) {
    lying(canvas, x, y, turn, () => {
      const strip = Skia.XYWHRect(-62, -8, 124, 16);
      canvas.drawRect(Skia.XYWHRect(-60, -4, 124, 17), fill('rgba(12,4,6,0.55)', 1, 3));
      const paper: Stop[] = [
        [0, STAR_INKS[colour]],
        [0.25, STAR_FILLS[colour]],
        [0.8, STAR_FILLS[colour]],
        [1, STAR_INKS[colour]],
      ];
      canvas.drawRect(strip, across([-62, 0], [62, 0], paper));
      for (let i = -5; i <= 5; i++) canvas.drawCircle(i * 11, 0, 1.8, fill('rgba(255,250,240,0.45)'));
      canvas.drawRect(strip, fill('rgba(50,22,20,0.16)'));
    });
  }
}

function drawPencil(canvas: SkCanvas) {
  lying(canvas, 0.76, 0.66, -17, () => {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-58, 0, 122, 9), 4, 4), fill('rgba(12,4,6,0.6)', 1, 3.5));
    const round = (stops: Stop[]) => across([0, -5], [0, 5], stops);
    const wood: Stop[] = [
      [0, '#C98A4C'],
      [0.34, '#A8643A'],
      [0.36, '#8C4E30'],
      [0.7, '#6E3A28'],
      [1, '#4A2720'],
    ];
    const brass: Stop[] = [
      [0, '#D8C49A'],
      [0.4, '#9A8660'],
      [1, '#4E4230'],
    ];
    const rubber: Stop[] = [
      [0, '#C98880'],
      [1, '#6E3C3C'],
    ];
    const cut: Stop[] = [
      [0, '#E6C69A'],
      [1, '#8A6444'],
    ];
    canvas.drawRect(Skia.XYWHRect(-46, -5, 94, 10), round(wood));
    canvas.drawRect(Skia.XYWHRect(48, -5, 7, 10), round(brass));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(54, -5, 10, 10), 3, 3), round(rubber));
    canvas.drawPath(Skia.PathBuilder.Make().moveTo(-46, -5).lineTo(-63, 0).lineTo(-46, 5).close().detach(), round(cut));
    canvas.drawPath(Skia.PathBuilder.Make().moveTo(-58, -1.5).lineTo(-64, 0).lineTo(-58, 1.5).close().detach(), fill('#2A2220'));
  });
}
