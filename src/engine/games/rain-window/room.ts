import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval, shape, stroke } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import type { Pane } from './places';

export type Mode = {
  scene: 'garden-gazebo' | 'moon-garden';
  wall: [string, string, string];
  clay: [string, string, string];
  shade: string;
  /** The mist on the glass, and how thick it is. */
  haze: string;
  thick: number;
  pale: string;
  lit: number;
  /** What the garden lies in when the rain is over, and how dark who stands there is before. */
  gold: string;
  dusk: number;
};

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: {
    scene: 'garden-gazebo',
    wall: ['#A3B3D1', '#8396BB', '#65789F'],
    clay: ['#FFFDF8', '#EFEAE3', '#BFB9BC'],
    shade: '#26365C',
    haze: '#C9D9EE',
    thick: 0.4,
    pale: '#E6F2FF',
    lit: 1,
    gold: '#FFE2A6',
    dusk: 0.94,
  },
  dark: {
    scene: 'moon-garden',
    wall: ['#36435F', '#263049', '#171E31'],
    clay: ['#B9BAC4', '#84879A', '#454A62'],
    shade: '#050914',
    haze: '#4F6694',
    thick: 0.34,
    pale: '#B7CDF2',
    lit: 0.62,
    gold: '#B9D2FF',
    dusk: 0.62,
  },
};

/** The outline of the glass, so much larger. */
const arch = ({ x, y, width, height }: Pane, grow: number, below = grow) => {
  const round = width / 2 + grow;
  return shape(
    `M ${x - grow} ${y + height + below} V ${y + width / 2} A ${round} ${round} 0 0 1 ${x + width + grow} ${y + width / 2} V ${y + height + below} Z`,
  );
};

/** The wall with the shade of the window. All of it is soft, so it is painted small. */
export function paintWall(canvas: SkCanvas, { width, height }: PlayArea, pane: Pane, { wall, shade }: Mode) {
  canvas.drawPaint(around([0.1 * width, 0.06 * height], 1.1 * height, evenly(wall)));
  canvas.translate(12, 16);
  canvas.drawPath(arch(pane, pane.bar), fill(shade, 0.4, 14));
  const { x, y, width: across, height: high, bar, sill } = pane;
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - bar - 8, y + high + 6, across + 2 * bar + 16, sill + 8), 8, 8), fill(shade, 0.5, 12));
}

/** The round frame, which leaves out the glass, and the sill that it stands on. */
export function paintFrame(canvas: SkCanvas, pane: Pane, { clay: [white, pale, dim], shade }: Mode) {
  const { x, y, width, height, bar, sill } = pane;
  const [left, right, foot] = [x - bar, x + width + bar, y + height];
  const outline = arch(pane, bar, 2);
  canvas.drawPath(outline, across([left, y], [right, y + 0.7 * height], evenly([white, pale, pale, dim])));
  // it is a thick round bar: light runs along its upper left, shade along the other side
  inside(canvas, outline, () => {
    const middle = arch(pane, 0.5 * bar, 40);
    canvas.save();
    canvas.translate(0.34 * bar, 0.36 * bar);
    canvas.drawPath(middle, stroke(fill(shade, 0.3, 5), 0.4 * bar));
    canvas.restore();
    canvas.save();
    canvas.translate(-0.2 * bar, -0.22 * bar);
    canvas.drawPath(middle, stroke(fill(white, 0.95, 3.4), 0.34 * bar));
    canvas.restore();
    canvas.drawPath(arch(pane, 1, 40), line(shade, 4, 0.34, 2));
    canvas.drawPath(arch(pane, bar, 40), line(shade, 2.4, 0.2, 1.4));
  });
  const hole = fill('#000000');
  hole.setBlendMode(BlendMode.Clear);
  canvas.drawPath(arch(pane, 0, 0), hole);

  // the sill: its top reaches towards us, its front is round
  const top = 0.44 * sill;
  const out = 11;
  const board = shape(`M ${left + 3} ${foot} H ${right - 3} L ${right + out} ${foot + top + 6} H ${left - out} Z`);
  canvas.drawPath(board, across([left, foot], [right, foot + top], evenly([pale, white, pale, dim])));
  inside(canvas, board, () => canvas.drawRect(Skia.XYWHRect(left, foot - 8, right - left, 12), fill(shade, 0.32, 5)));
  const front = Skia.RRectXY(Skia.XYWHRect(left - out, foot + top, right - left + 2 * out, sill - top), 8, 8);
  canvas.drawRRect(
    front,
    across(
      [left, foot + top],
      [left + 16, foot + sill + 8],
      [
        [0, white],
        [0.45, pale],
        [1, dim],
      ],
    ),
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left - out + 3, foot + top + 1, right - left + 2 * out - 6, 3), 2, 2), fill(white, 0.9, 1.2));
}

const PETAL_SHAPE = 'M 0 0.95 C -0.75 0.55 -0.85 -0.35 -0.3 -0.85 C -0.12 -0.72 0.12 -0.72 0.3 -0.85 C 0.85 -0.35 0.75 0.55 0 0.95 Z';
const LEAF_SHAPE = 'M 0 1 C -0.6 0.45 -0.55 -0.4 0 -1 C 0.55 -0.4 0.6 0.45 0 1 Z';

/** What the two carry that race: a petal, and a leaf; of about 1 around 0, 0. */
export function paintCarried(canvas: SkCanvas, leaf: boolean) {
  const outline = shape(leaf ? LEAF_SHAPE : PETAL_SHAPE);
  const inks = leaf ? ['#D4E88A', '#7FB04F', '#3F7A45'] : ['#FFF0F2', '#F5A3B7', '#C75B80'];
  canvas.drawPath(outline, across([-0.6, -0.8], [0.6, 0.8], evenly(inks)));
  canvas.drawPath(outline, line(leaf ? '#2F5F38' : '#A8446A', 0.07, 0.5));
  for (const side of [-1, 0, 1]) {
    const vein = leaf
      ? `M 0 0.9 Q ${0.1 * side} 0.2 ${0.34 * side} ${side ? -0.1 : -0.8}`
      : `M 0 0.8 Q ${0.2 * side} 0.1 ${0.34 * side} -0.5`;
    canvas.drawPath(shape(vein), line(leaf ? '#EAF5B8' : '#FFFFFF', 0.06, 0.6));
  }
}

/** Ferns of ice, as they grow on a cold pane: from below, each with its side twigs. */
export function paintFerns(canvas: SkCanvas, { width, height }: Pane) {
  const ink = line('#FFFFFF', 1, 0.85);
  const grow = (x: number, y: number, turn: number, long: number, depth: number) => {
    if (depth > 3 || long < 5) return;
    const steps = 9;
    let [px, py, way] = [x, y, turn];
    for (let n = 0; n < steps; n++) {
      const [nx, ny] = [px + (long / steps) * Math.sin(way), py - (long / steps) * Math.cos(way)];
      ink.setStrokeWidth(Math.max(0.5, 2.4 - 0.6 * depth - 0.12 * n));
      canvas.drawLine(px, py, nx, ny, ink);
      [px, py] = [nx, ny];
      way += 0.05 * Math.sin(7 * x + n);
      if (n > 0) for (const side of [-1, 1]) grow(px, py, way + side * 0.95, long * 0.3 * (1 - n / (steps + 3)), depth + 1);
    }
  };
  for (let n = 0; n < 9; n++) {
    const x = ((n + 0.5) / 9) * width + 10 * Math.sin(5 * n);
    grow(x, height + 4, 0.45 * Math.sin(3.1 * n), height * (0.3 + 0.12 * Math.sin(2.3 * n + 1)), 0);
  }
}

/** What came down lies on the sill, of radius 1: clear, with a bright edge where the light leaves it. */
export function paintPool(canvas: SkCanvas, { shade, pale }: Mode) {
  canvas.drawOval(oval(0.04, 0.1, 1, 0.3), fill(shade, 0.34, 0.05));
  canvas.drawOval(
    oval(0, 0, 1, 0.3),
    across(
      [-0.8, -0.3],
      [0.8, 0.3],
      [
        [0, shade, 0.42],
        [0.5, pale, 0.35],
        [1, pale, 0.85],
      ],
    ),
  );
  canvas.drawOval(oval(-0.42, -0.11, 0.26, 0.05), fill('#FFFFFF', 0.9, 0.02));
  canvas.drawOval(oval(0.3, 0.16, 0.44, 0.05), fill('#FFFFFF', 0.5, 0.04));
}
