import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { refreshFilm } from '../../shared/wiping/film';
import { drawTool, type WindowArt } from './art';
import { drawNote } from './noteArt';
import { drawFrame, drawWall } from './room';
import { BLADE } from './shipped';
import { drawVisitor } from './visitors';
import { NOTICED, SHINE, type World } from './world';

const LUMPS = 25;

/** The foam that rolls ahead of the blade: lumps of all sizes that turn over as it goes. */
function drawRoll(canvas: SkCanvas, { blade, half, roll, rolled, ahead: side, places }: World, { lump, over }: WindowArt) {
  'worklet';
  if (roll < 0.03) return;
  const size = places.pane.width / 352;
  const [sin, cos] = [Math.sin(blade.turn), Math.cos(blade.turn)];
  for (let n = 0; n < LUMPS; n++) {
    const turn = rolled / 21 + 6.28 * hash01(n);
    const row = n % 2; // the second lies before the first
    const r = (9 - 2 * row + 6 * hash01(n + 31) + 2 * Math.sin(turn)) * Math.sqrt(roll) * size;
    const along = (((n + 0.5) / LUMPS) * 2 - 1) * (half - 5);
    const ahead = side * ((4 + 13 * (1 - row)) * roll + 0.4 * r + 1.6 * Math.cos(turn)) - (side < 0 ? 12 : 0);
    drawStamp(canvas, lump, blade.x + along * cos + ahead * sin, blade.y - along * sin + ahead * cos, r / 16, over, 0);
  }
}

/** Light passes over the glass, and glints stay for a moment. */
function drawShine(canvas: SkCanvas, { clear, places, still }: World, { shine, glint }: WindowArt) {
  'worklet';
  const { width, height } = places.pane;
  if (clear >= SHINE + 0.6) return;
  if (!still && clear < SHINE) {
    const part = clear / SHINE;
    canvas.save();
    canvas.translate((part * 2.6 - 0.9) * width, 0);
    canvas.skew(-0.42, 0);
    shine.setAlphaf(0.75 * Math.sin(Math.PI * part));
    canvas.drawRect({ x: 0, y: 0, width: 150, height }, shine);
    canvas.restore();
  }
  for (let n = 0; n < 6; n++) {
    const t = (clear - 0.25 - 0.17 * n) / 0.9;
    if (t <= 0 || t >= 1) continue;
    const size = (9 + 13 * hash01(n)) * Math.sin(Math.PI * t);
    canvas.save();
    canvas.translate((0.12 + 0.76 * hash01(n + 3)) * width, (0.08 + 0.72 * hash01(n + 11)) * height);
    canvas.rotate(30 * t, 0, 0);
    canvas.scale(size, size);
    canvas.drawPath(glint.star, glint.paint);
    canvas.restore();
  }
}

/** The last bits twinkle, each in its own time. */
function drawLeft(canvas: SkCanvas, { left, idle, still }: World, { glint }: WindowArt) {
  'worklet';
  for (let n = 0; n < left.length; n++) {
    const shine = shimmerAfter(idle - 0.09 * n, still);
    if (shine <= 0.02) continue;
    canvas.save();
    canvas.translate(left[n].x, left[n].y);
    canvas.scale(15 * shine, 15 * shine);
    canvas.drawPath(glint.star, glint.paint);
    canvas.restore();
  }
}

/** How small the squeegee seems on the sill, and how flat: one looks along it. */
const AFAR = 0.72;
const FLAT = 0.46;

function drawSqueegee(canvas: SkCanvas, { blade, half, lies, places }: World, art: WindowArt) {
  'worklet';
  const size = lerp((2 * half) / BLADE.width, (AFAR * places.pane.width) / 330, lies);
  canvas.save();
  canvas.translate(blade.x, blade.y);
  canvas.scale(1, lerp(1, FLAT, lies));
  drawTool(canvas, 'squeegee', 0, 0, size, lerp((-blade.turn * 180) / Math.PI, -90, lies), art);
  canvas.restore();
}

export function drawWindow(canvas: SkCanvas, world: World, _area: unknown, art: WindowArt) {
  'worklet';
  const { places, task, coat, bubbles, sponge, cloth, clear, still } = world;
  const { pane } = places;
  const { room, view, film, over, visitor, bubble } = art;
  if (world.stale) {
    refreshFilm(film, coat);
    world.stale = false;
  }
  drawWall(canvas, room);

  canvas.save();
  canvas.translate(pane.x, pane.y);
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width: pane.width, height: pane.height }, ClipOp.Intersect, false);
  drawStill(canvas, view, over);
  if (task === 'clear') {
    const size = pane.width / 330;
    canvas.save();
    canvas.translate(0.4 * pane.width, pane.height - 5);
    canvas.scale(size, size);
    drawVisitor(canvas, visitor, clear - NOTICED, world.greeted, still, over);
    canvas.restore();
    drawShine(canvas, world, art);
  } else canvas.drawRect({ x: 0, y: 0, width: pane.width, height: pane.height }, film.paint);
  drawLeft(canvas, world, art);
  if (world.note && art.note) drawNote(canvas, world.note, still, art.note, art.lamp);
  for (const { x, y, size, age, life, look } of bubbles) {
    const here = smoothstep(0, 0.25, age) * (age > life - 0.12 ? 1.25 : 1);
    over.setAlphaf(smoothstep(life, life - 0.12, age));
    drawStamp(canvas, bubble, x, y, (size * here) / 24, over, 10 * Math.sin(look + age));
  }
  over.setAlphaf(1);
  canvas.restore();
  canvas.restore();

  drawFrame(canvas, room);
  canvas.save();
  canvas.translate(pane.x, pane.y);
  drawRoll(canvas, world, art);
  if (task !== 'soap') drawTool(canvas, 'sponge', sponge.x, sponge.y, 0.9, 0, art);
  if (task !== 'polish') drawTool(canvas, 'cloth', cloth.x, cloth.y, 0.86, 0, art);
  drawSqueegee(canvas, world, art);
  if (task === 'soap') drawTool(canvas, 'sponge', sponge.x, sponge.y, 1.1, -8, art);
  if (task === 'polish') drawTool(canvas, 'cloth', cloth.x, cloth.y, 1.1, 6, art);
  canvas.restore();
}
