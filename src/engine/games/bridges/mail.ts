/*
 * Draws the letters: the sealed envelope with its stamp, the sheet a neighbour holds up, and the
 * mail that lies on the pool. `paintMail` paints the unchanging parts once as stills, and the
 * worklets place these in every frame, adding only the bridges on the stamp afresh. All stills
 * share one measure, in which 1 is half the width of the envelope, so that one `half` sizes them
 * together. `freeMail` gives up the images, after which the art can no longer be drawn.
 */
import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, polygon } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { OPENS, READS, type World } from './sim';

export type MailArt = {
  envelope: Still;
  stamp: Still;
  /** What is written on lies in it. */
  sheet: Still;
  shade: Soft;
  /** On the stamp. */
  bridge: SkPaint;
  dot: SkPaint;
  /**
   * Shared by all the stills. Whoever lowers its opacity has to set it back to 1, or the next
   * thing drawn would be faint too.
   */
  plain: SkPaint;
};

/** Of cream paper, sealed; so wide to each side. */
export function drawEnvelope(canvas: SkCanvas, half: number) {
  const high = 0.68 * half;
  const paper = Skia.RRectXY(Skia.XYWHRect(-half, -high, 2 * half, 2 * high), 0.06 * half, 0.06 * half);
  canvas.drawRRect(
    paper,
    across(
      [-half, -high],
      [half, high],
      [
        [0, '#FFFDF3'],
        [1, '#F0E3C6'],
      ],
    ),
  );
  const flap = (ink: string, width: number, opacity: number, down: number) =>
    canvas.drawPath(
      polygon(
        [
          [-half * 0.96, -high * 0.95 + down],
          [0, 0.16 * high + down],
          [half * 0.96, -high * 0.95 + down],
        ],
        false,
      ),
      line(ink, width * half, opacity, 0.012 * half),
    );
  // The wide, faint line lies a little lower and is drawn first, so that it looks like the shadow
  // of the fold.
  flap('#A8885A', 0.05, 0.45, 0.05 * half);
  flap('#D8C296', 0.03, 1, 0);
  canvas.drawCircle(
    0,
    0.12 * high,
    0.17 * half,
    around([-0.05 * half, 0], 0.3 * half, [
      [0, '#F48A7A'],
      [0.55, '#D2564C'],
      [1, '#8E2F30'],
    ]),
  );
  canvas.drawCircle(0, 0.12 * high, 0.1 * half, line('#9E3836', 0.03 * half, 0.7));
}

/** With teeth all round, and water on it. */
function drawBareStamp(canvas: SkCanvas) {
  canvas.drawRect(Skia.XYWHRect(-0.22, -0.21, 0.45, 0.45), fill('#5C4526', 0.35, 0.012));
  canvas.drawRect(Skia.XYWHRect(-0.22, -0.22, 0.44, 0.44), fill('#FFFDF5'));
  for (let n = 0; n < 9; n++) {
    // Nine teeth to a side, 0.055 apart, with the first and last on the corners.
    const along = -0.22 + (0.44 * n) / 8;
    for (const [x, y] of [
      [along, -0.22],
      [along, 0.22],
      [-0.22, along],
      [0.22, along],
    ])
      canvas.drawCircle(x, y, 0.017, fill('#F0E3C6'));
  }
  // Smaller than the paper by 0.04 on each side, which leaves a pale border.
  canvas.drawRect(Skia.XYWHRect(-0.18, -0.18, 0.36, 0.36), fill('#5DB9CB'));
}

function drawSheet(canvas: SkCanvas) {
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.84, -0.58, 1.7, 1.24), 0.03, 0.03), fill('#5C4526', 0.3, 0.03));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.86, -0.62, 1.7, 1.24), 0.03, 0.03), fill('#FFFEF8'));
  // written by hand, too small to read
  for (let row = 0; row < 6; row++) {
    const path = Skia.PathBuilder.Make().moveTo(-0.7, -0.4 + 0.16 * row);
    // The last line stops early, as the end of a letter does.
    const end = row === 5 ? 0.1 : 0.5 + 0.2 * hash01(row);
    for (let x = -0.7, n = 0; x < end; x += 0.035, n++)
      path.lineTo(x, -0.4 + 0.16 * row + 0.035 * (hash01(n + 40 * row) - 0.5) * (n % 7 ? 1 : 0));
    canvas.drawPath(path.detach(), line('#4C5F8C', 0.014, 0.8));
  }
}

export const paintMail = (): MailArt => ({
  envelope: paintStill([-1.1, -0.8, 2.2, 1.6], (canvas) => drawEnvelope(canvas, 1), 150),
  stamp: paintStill([-0.26, -0.26, 0.52, 0.52], drawBareStamp, 150),
  sheet: paintStill([-0.9, -0.7, 1.8, 1.4], drawSheet, 120),
  shade: newSoft('#0A2A38', 40),
  bridge: line('#6A4022', 1),
  dot: fill('#F7E3A8'),
  plain: newPaint(),
});

export function freeMail({ envelope, stamp, sheet, shade }: MailArt) {
  'worklet';
  for (const { image } of [envelope, stamp, sheet, shade.spot]) image.dispose();
}

/** Sealed, with the pool on its stamp as it was joined; `half` so wide to each side. */
export function drawLetter(canvas: SkCanvas, world: World, art: MailArt, x: number, y: number, half: number, turn: number) {
  'worklet';
  const { stamp, columns, rows } = world;
  drawSoft(canvas, x + 0.12 * half, y + 0.34 * half, 1.75 * half, 0.62, art.shade);
  drawStamp(canvas, art.envelope, x, y, half, art.plain, turn);
  // On a very small envelope the stamp could not be made out, so it is left off.
  if (!stamp || half < 14) return;
  canvas.save();
  canvas.translate(x, y);
  // Turned about the middle of the envelope before moving to its corner, so that the stamp stays
  // in place on the tilted paper.
  canvas.rotate(turn, 0, 0);
  canvas.translate(0.7 * half, -0.38 * half);
  drawStamp(canvas, art.stamp, 0, 0, half, art.plain);
  // The span between the outermost isles, so 5 columns give 4. The isles on the stamp are measured
  // as well, in case they reach further than the columns of the world.
  const wide = Math.max(columns - 1, ...stamp.isles.map(([across]) => across));
  const high = Math.max(rows - 1, ...stamp.isles.map(([, down]) => down));
  // The size of one cell on the stamp. With `half` 55, a span of 4 across and 5 down gives 16.5 /
  // 5.5 = 3.
  const step = (0.3 * half) / Math.max(wide, 1.1 * high);
  // From here on lengths are in cells, which is why the widths of the bridges and the size of the
  // dots are fractions of 1.
  canvas.scale(step, step);
  canvas.translate(-wide / 2, -high / 2);
  for (const [a, b, planks] of stamp.bridges) {
    if (!planks) continue;
    const [[ax, ay], [bx, by]] = [stamp.isles[a], stamp.isles[b]];
    // Two planks are one broader line, as a gap between them would be lost at this size. The paint
    // is shared, so its width is set for each bridge.
    art.bridge.setStrokeWidth(planks > 1 ? 0.62 : 0.34);
    canvas.drawLine(ax, ay, bx, by, art.bridge);
  }
  // Drawn after the bridges, to cover their ends.
  for (const [ix, iy] of stamp.isles) canvas.drawCircle(ix, iy, 0.44, art.dot);
  canvas.restore();
}

/** A neighbour's letter, held up for as long as it takes to read. */
export function drawRead(canvas: SkCanvas, { place, isles, reads, read }: World, art: MailArt) {
  'worklet';
  if (reads < 0 || read >= READS) return;
  const { pool, x, y, cell } = place;
  // Rises to 1 at the start and sinks to 0 at the end of the reading; size, place, tilt and
  // opacity all follow it.
  const up = smoothstep(0, 0.32, read) * (1 - smoothstep(READS - 0.35, READS, read));
  const half = clamp(0.86 * cell, 44, 84) * (0.3 + 0.7 * up);
  const [fromX, fromY] = [x + (isles[reads].x - 0.3) * cell, y + (isles[reads].y + 0.3) * cell];
  // Keeps the sheet between the sides of the pool, even for an isle at the edge.
  const toX = clamp(x + isles[reads].x * cell, pool.x + half, pool.x + pool.width - half);
  const toY = Math.max(pool.y + 0.7 * half, y + (isles[reads].y - 0.72) * cell);
  // Fully opaque once a third of the way up, so the sheet fades only close to its isle.
  art.plain.setAlphaf(Math.min(1, 3 * up));
  drawStamp(canvas, art.sheet, lerp(fromX, toX, up), lerp(fromY, toY, up), half, art.plain, -4 + 14 * (1 - up));
  art.plain.setAlphaf(1);
}

/** What has come overnight lies on the pool, until it is opened. */
export function drawMail(canvas: SkCanvas, world: World, art: MailArt) {
  'worklet';
  const { place, mail, opened, seconds, still } = world;
  // Still drawn for a while after opening, when the mail itself may be gone already.
  if (!mail && (opened < 0 || opened >= OPENS)) return;
  const { pool } = place;
  const half = Math.min(112, 0.31 * pool.width);
  const gone = smoothstep(OPENS - 0.7, OPENS, opened);
  // Squared, so that the envelope starts to fall slowly and then gathers speed.
  const [x, y] = [pool.x + pool.width / 2, pool.y + 0.46 * pool.height + 240 * gone * gone];
  canvas.save();
  // The sheet comes before the envelope, so it seems to slide out from behind it.
  if (opened > 0) {
    art.plain.setAlphaf(1 - gone);
    drawStamp(canvas, art.sheet, x, y - 1.1 * half * smoothstep(0.1, 0.8, opened), half, art.plain, -3);
  }
  // A slight rocking that dies away: at most 1.2 degrees at first, and after 4 seconds about 0.44.
  // It stops once the mail is opened, and a still world has none.
  const rocks = mail && !still ? 1.2 * Math.sin(1.6 * seconds) * Math.exp(-0.25 * seconds) : 0;
  // The envelope is drawn with the same paint as the sheet and fades along with it, so the opacity
  // may be restored only afterwards.
  if (gone < 1) drawLetter(canvas, world, art, x, y, half * (1 - 0.5 * gone), -5 + rocks);
  art.plain.setAlphaf(1);
  canvas.restore();
}
