import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, shape } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { TAIL_ROOT } from '@/mini-apps/sleep/aquarium/pictures';
import type { FishSpecies } from '@/mini-apps/sleep/aquarium/species';

// Fish are painted in body lengths, looking right: the nose at 0.5, the root of the tail at -0.32, the back above 0.

function bodyPath({ id }: FishSpecies, hh: number) {
  const tail = `${-0.2 * hh}L-.33 ${0.2 * hh}`;
  // An angelfish is a leaf on edge, with a pointed mouth.
  if (id === 'angel') {
    return shape(`M.5 ${0.05 * hh}C.4 ${-0.34 * hh} .2 ${-0.92 * hh} -.04 ${-hh}C-.2 ${-0.8 * hh} -.24 ${-0.3 * hh} -.33 ${tail}
      C-.24 ${0.3 * hh} -.2 ${0.8 * hh} -.04 ${hh}C.2 ${0.92 * hh} .42 ${0.42 * hh} .5 ${0.05 * hh}Z`);
  }
  return shape(`M.5 ${0.05 * hh}C.44 ${-0.85 * hh} .12 ${-1.02 * hh} -.05 ${-hh}C-.2 ${-0.95 * hh} -.32 ${-0.4 * hh} -.33 ${tail}
    C-.32 ${0.4 * hh} -.2 ${0.95 * hh} -.05 ${hh}C.14 ${1.02 * hh} .46 ${0.8 * hh} .5 ${0.05 * hh}Z`);
}

/** How long a tail is, and how far it spreads in half heights of the body. */
function tailSize({ id, tail }: FishSpecies) {
  if (id === 'betta') return { long: 0.62, spread: 1.9 };
  return [
    { long: 0.26, spread: 0.95 },
    { long: 0.22, spread: 0.75 },
    { long: 0.5, spread: 1.25 },
    { long: 0.42, spread: 1.5 },
    { long: 0.24, spread: 0.55 },
  ][tail];
}

function tailPath(kind: FishSpecies, hh: number) {
  const { long, spread } = tailSize(kind);
  const x = (part: number) => TAIL_ROOT - part * long;
  const y = spread * hh;
  if (kind.tail === 0) {
    return shape(`M${x(-0.1)} ${-0.18 * hh}Q${x(0.4)} ${-0.62 * y} ${x(1)} ${-y}Q${x(0.72)} ${-0.5 * y} ${x(0.62)} 0
      Q${x(0.72)} ${0.5 * y} ${x(1)} ${y}Q${x(0.4)} ${0.62 * y} ${x(-0.1)} ${0.18 * hh}Z`);
  }
  if (kind.tail === 1) {
    return shape(`M${x(-0.1)} ${-0.25 * hh}Q${x(0.3)} ${-y} ${x(0.72)} ${-y}C${x(1.25)} ${-0.9 * y} ${x(1.25)} ${0.9 * y} ${x(0.72)} ${y}
      Q${x(0.3)} ${y} ${x(-0.1)} ${0.25 * hh}Z`);
  }
  if (kind.tail === 4) {
    return shape(`M${x(-0.1)} ${-0.2 * hh}L${x(1)} ${-y}Q${x(0.72)} 0 ${x(1)} ${y}L${x(-0.1)} ${0.2 * hh}Z`);
  }
  // Seven points of a loose edge, with a scallop between each two.
  let edge = '';
  for (let i = 0; i < 7; i++) {
    const part = i / 6;
    const between = part - 1 / 12;
    const fork = kind.id === 'gold' ? 0.3 * Math.exp(-((part - 0.5) ** 2) * 40) : 0;
    const end = `${x(0.75 + 0.25 * Math.sin(Math.PI * part) - fork)} ${(2 * part - 1) * y}`;
    const scallop = `${x(0.66 + 0.3 * Math.sin(Math.PI * between) - fork * 0.7)} ${(2 * between - 1) * y}`;
    edge += i ? `Q${scallop} ${end}` : `C${x(0.1)} ${-0.5 * y} ${x(0.4)} ${-y} ${end}`;
  }
  return shape(`M${x(-0.1)} ${-0.3 * hh}${edge}C${x(0.4)} ${y} ${x(0.1)} ${0.5 * y} ${x(-0.1)} ${0.3 * hh}Z`);
}

/** The fins on the back and below the belly. */
function finPaths({ id }: FishSpecies, hh: number) {
  if (id === 'angel') {
    const fin = (way: number) =>
      shape(`M.2 ${0.7 * way * hh}C.06 ${1.2 * way * hh} -.16 ${1.62 * way * hh} -.55 ${1.9 * way * hh}
        C-.4 ${1.56 * way * hh} -.33 ${1.1 * way * hh} -.3 ${0.22 * way * hh}Z`);
    return [fin(-1), fin(1)];
  }
  if (id === 'betta') {
    return [
      shape(
        `M.1 ${-0.8 * hh}C.02 ${-2.1 * hh} -.2 ${-2.5 * hh} -.4 ${-2.05 * hh}Q-.36 ${-1.7 * hh} -.4 ${-1.3 * hh}Q-.32 ${-1 * hh} -.3 ${-0.3 * hh}Z`,
      ),
      shape(`M.14 ${0.7 * hh}C.06 ${1.9 * hh} -.06 ${2.4 * hh} -.2 ${2.3 * hh}Q-.24 ${2.6 * hh} -.36 ${2.55 * hh}Q-.4 ${2.2 * hh} -.46 ${2.1 * hh}
        Q-.36 ${1.2 * hh} -.3 ${0.3 * hh}Z`),
    ];
  }
  if (id === 'tang') {
    return [
      shape(`M.26 ${-0.72 * hh}C.12 ${-1.3 * hh} -.1 ${-1.34 * hh} -.26 ${-0.98 * hh}L-.28 ${-0.3 * hh}Z`),
      shape(`M.1 ${0.85 * hh}C0 ${1.3 * hh} -.14 ${1.26 * hh} -.26 ${0.96 * hh}L-.28 ${0.3 * hh}Z`),
    ];
  }
  const big = id === 'gold' ? 1.1 : 0.7;
  const [back, belly] = [-(0.12 + 0.12 * big), -(0.16 + 0.1 * big)];
  return [
    shape(`M.15 ${-0.85 * hh}C.06 ${-hh * (1 + 0.5 * big)} -.04 ${-hh * (1.05 + 0.5 * big)} ${back} ${-hh * (0.9 + 0.35 * big)}
      Q${back + 0.04} ${-0.9 * hh} -.22 ${-0.5 * hh}Z`),
    shape(`M-.01 ${0.8 * hh}C-.04 ${hh * (1 + 0.4 * big)} -.08 ${hh * (1.02 + 0.42 * big)} ${belly} ${hh * (0.85 + 0.3 * big)}
      Q${belly + 0.04} ${0.8 * hh} -.24 ${0.45 * hh}Z`),
  ];
}

type Fin = { outline: SkPath; root: [number, number]; reach: number; colour: Colour; opacity: number; bones: number; dark?: boolean };

/** Skin between thin bones, which spread from the root: thick there, and light at the edge, or dark with a clownfish. */
function paintFin(canvas: SkCanvas, { outline, root, reach, colour, opacity, bones, dark }: Fin) {
  const pale = mix(colour, WHITE, 0.35);
  const deep = mix(colour, BLACK, 0.35);
  inside(canvas, outline, () => {
    canvas.drawPaint(
      around(root, reach, [
        [0, deep, Math.min(1, opacity + 0.25)],
        [0.4, colour, opacity],
        [0.8, pale, opacity * 0.8],
        [1, colour, opacity * 0.7],
      ]),
    );
    for (let i = 0; i < bones; i++) {
      const angle = (i / bones) * Math.PI * 2;
      const bone = line(i % 2 ? pale : deep, 0.006, i % 2 ? 0.35 : 0.3);
      canvas.drawLine(root[0], root[1], root[0] + Math.cos(angle) * reach * 1.4, root[1] + Math.sin(angle) * reach * 1.4, bone);
    }
    if (dark) canvas.drawPath(outline, line([24, 16, 16], 0.04, 0.85, 0.006));
  });
  canvas.drawPath(outline, line(pale, 0.008, dark ? 0 : 0.35 * opacity));
}

/** Rows of scales, each a small arc that catches the light at its free edge. */
function paintScales(canvas: SkCanvas, hh: number, size: number, opacity: number) {
  const [dark, bright] = [line(BLACK, size * 0.16, opacity), line(WHITE, size * 0.14, opacity * 1.1)];
  for (let row = 0, y = -hh; y < hh; row++, y += size * 0.5) {
    for (let x = -0.36 + (row % 2) * size * 0.5; x < 0.2; x += size) {
      const scale = Skia.XYWHRect(x - size * 0.5, y - size * 0.5, size, size);
      canvas.drawArc(scale, 95, 170, false, dark);
      canvas.drawArc(Skia.XYWHRect(scale.x + size * 0.14, scale.y, size, size), 150, 90, false, bright);
    }
  }
}

type Marks = (canvas: SkCanvas, hh: number) => void;

function bars(places: [x: number, width: number][], bow: number, hh: number) {
  return places.map(([x, width]) => {
    const [left, right] = [x - width / 2, x + width / 2];
    return shape(`M${left} ${-1.2 * hh}Q${left + bow} 0 ${left} ${1.2 * hh}L${right} ${1.2 * hh}Q${right + bow} 0 ${right} ${-1.2 * hh}Z`);
  });
}

const MARKS: Partial<Record<FishSpecies['id'], Marks>> = {
  neon(canvas, hh) {
    const red: Colour = [235, 46, 61];
    const cyan: Colour = [41, 230, 255];
    canvas.drawPaint(
      across(
        [0, -hh],
        [0, hh],
        [
          [0, [52, 70, 84], 0.75],
          [0.3, [70, 92, 110], 0.5],
          [0.6, WHITE, 0],
        ],
      ),
    );
    canvas.drawPath(
      shape(`M.02 ${0.02 * hh}Q-.1 ${-0.12 * hh} -.36 ${-0.06 * hh}L-.36 ${0.5 * hh}Q-.14 ${0.75 * hh} .02 ${0.02 * hh}Z`),
      fill(red, 0.95, 0.008),
    );
    const stripe = shape(`M.42 ${-0.26 * hh}Q.1 ${-0.62 * hh} -.3 ${-0.26 * hh}L-.3 ${-0.14 * hh}Q.1 ${-0.1 * hh} .42 ${-0.14 * hh}Z`);
    canvas.drawPath(stripe, line(cyan, 0.03, 0.5, 0.02));
    canvas.drawPath(stripe, fill(cyan, 0.95));
    canvas.drawPath(shape(`M.36 ${-0.27 * hh}Q.08 ${-0.5 * hh} -.26 ${-0.24 * hh}`), line(WHITE, 0.012, 0.65, 0.004));
  },
  clown(canvas, hh) {
    const places: [number, number][] = [
      [0.28, 0.09],
      [0.02, 0.11],
      [-0.25, 0.06],
    ];
    const bows = [-0.05, 0.07, 0.02];
    places.forEach(([x, width], i) => {
      const [edge] = bars([[x, width + 0.036]], bows[i], hh);
      const [band] = bars([[x, width]], bows[i], hh);
      canvas.drawPath(edge, fill([20, 15, 15], 1, 0.003));
      canvas.drawPath(
        band,
        across(
          [0, -hh],
          [0, hh],
          [
            [0, [226, 232, 240], 1],
            [0.4, WHITE, 1],
            [1, [198, 208, 222], 1],
          ],
        ),
      );
    });
  },
  angel(canvas, hh) {
    canvas.drawPaint(
      across(
        [0, -hh],
        [0, 0],
        [
          [0, [206, 178, 110], 0.5],
          [1, [206, 178, 110], 0],
        ],
      ),
    );
    for (const bar of bars(
      [
        [0.22, 0.06],
        [-0.02, 0.08],
        [-0.24, 0.07],
      ],
      0.03,
      hh,
    ))
      canvas.drawPath(bar, fill([31, 31, 36], 0.82, 0.01));
  },
  tang(canvas, hh) {
    const mark =
      shape(`M.3 ${-0.55 * hh}C.05 ${-0.95 * hh} -.15 ${-0.9 * hh} -.34 ${-0.2 * hh}C-.3 ${0.15 * hh} -.2 ${0.3 * hh} -.13 ${0.02 * hh}
      C-.08 ${-0.3 * hh} .0 ${-0.42 * hh} .06 ${-0.2 * hh}C.12 ${0.05 * hh} .24 ${-0.1 * hh} .3 ${-0.3 * hh}Z`);
    canvas.drawPath(mark, fill([10, 15, 41], 0.92, 0.006));
    canvas.drawPath(shape(`M-.36 ${-0.2 * hh}L-.2 0L-.36 ${0.2 * hh}Z`), fill([255, 209, 64], 0.95, 0.006));
  },
  gold(canvas, hh) {
    canvas.drawPaint(
      across(
        [0, -hh],
        [0, 0.6 * hh],
        [
          [0, [222, 84, 6], 0.75],
          [1, [250, 140, 30], 0],
        ],
      ),
    );
    canvas.drawOval(Skia.XYWHRect(-0.2, 0.3 * hh, 0.5, 0.8 * hh), fill([255, 232, 180], 0.3, 0.05));
    for (let i = 0; i < 5; i++) canvas.drawCircle(0.2 - 0.1 * i, -0.2 * hh + 0.3 * hh * (i % 2), 0.06, fill([255, 235, 153], 0.3, 0.02));
  },
  betta(canvas, hh) {
    canvas.drawRect(Skia.XYWHRect(-0.35, -hh, 0.25, 2 * hh), fill([191, 36, 82], 0.35, 0.03));
    canvas.drawOval(Skia.XYWHRect(-0.25, -0.6 * hh, 0.5, 0.7 * hh), fill([90, 190, 255], 0.35, 0.03));
  },
  guppy(canvas, hh) {
    // Every guppy wears its own colours; all of them shine.
    canvas.drawOval(Skia.XYWHRect(-0.36, -0.6 * hh, 0.3, 1.2 * hh), fill([255, 122, 44], 0.75, 0.03));
    canvas.drawOval(Skia.XYWHRect(-0.16, -0.55 * hh, 0.3, 0.8 * hh), fill([64, 190, 200], 0.6, 0.03));
    canvas.drawOval(Skia.XYWHRect(-0.3, -0.35 * hh, 0.2, 0.4 * hh), fill([80, 120, 235], 0.6, 0.02));
    canvas.drawCircle(-0.05, 0.25 * hh, 0.026, fill([24, 30, 50], 0.7, 0.008));
  },
};

const IRIS: Partial<Record<FishSpecies['id'], Colour>> = {
  clown: [214, 120, 30],
  gold: [222, 140, 44],
  angel: [196, 60, 40],
  betta: [120, 150, 220],
  tang: [120, 140, 190],
};

function paintEye(canvas: SkCanvas, hh: number, iris: Colour) {
  const r = 0.06;
  const [x, y] = [0.33, -0.18 * hh];
  canvas.drawCircle(x, y, r * 1.12, fill(BLACK, 0.25, 0.01));
  canvas.drawCircle(
    x,
    y,
    r,
    around([x, y], r, [
      [0, iris, 1],
      [0.8, mix(iris, WHITE, 0.35), 1],
      [1, mix(iris, BLACK, 0.6), 1],
    ]),
  );
  canvas.drawCircle(x + 0.08 * r, y, r * 0.66, fill([12, 12, 22]));
  canvas.drawCircle(x + 0.3 * r, y - 0.32 * r, r * 0.24, fill(WHITE, 0.95));
}

function paintBody(canvas: SkCanvas, kind: FishSpecies, hh: number) {
  const body = bodyPath(kind, hh);
  const middle = mix(kind.top, kind.belly, 0.5);
  inside(canvas, body, () => {
    canvas.drawPaint(
      across(
        [0, -hh],
        [0, hh],
        [
          [0, kind.top, 1],
          [0.45, middle, 1],
          [1, kind.belly, 1],
        ],
      ),
    );
    MARKS[kind.id]?.(canvas, hh);
    paintScales(
      canvas,
      hh,
      kind.id === 'neon' || kind.id === 'guppy' ? 0.05 : 0.062,
      { gold: 0.11, betta: 0.1 }[kind.id as string] ?? 0.045,
    );
    // A round body: dark where it turns away, with water's light on the back and on the flank.
    canvas.drawPath(body, line(mix(kind.top, BLACK, 0.75), 0.1 * (0.6 + hh), 0.55, 0.045));
    canvas.drawOval(Skia.XYWHRect(-0.3, 0.55 * hh, 0.7, 0.7 * hh), fill(mix(kind.top, BLACK, 0.7), 0.28, 0.05));
    canvas.drawOval(Skia.XYWHRect(-0.18, -0.8 * hh, 0.52, 0.36 * hh), fill(WHITE, 0.22, 0.035));
    canvas.drawPath(shape(`M.4 ${-0.55 * hh}Q.12 ${-1.0 * hh} -.2 ${-0.78 * hh}`), line(WHITE, 0.014, 0.45, 0.01));
    // The gill cover and the mouth.
    const gill = Skia.XYWHRect(0.1, -0.6 * hh, 0.2, 1.2 * hh);
    canvas.drawArc(gill, 110, 140, false, line(BLACK, 0.022, 0.35, 0.01));
    canvas.drawArc(Skia.XYWHRect(0.12, -0.6 * hh, 0.2, 1.2 * hh), 120, 110, false, line(WHITE, 0.014, 0.25, 0.006));
    canvas.drawLine(0.5, 0.14 * hh, 0.44, 0.24 * hh, line(BLACK, 0.012, 0.45, 0.003));
  });
  paintEye(canvas, hh, IRIS[kind.id] ?? [176, 190, 200]);
}

const TANG_TAIL: Colour = [255, 209, 64];

function paintTail(canvas: SkCanvas, kind: FishSpecies, hh: number) {
  const outline = tailPath(kind, hh);
  const loose = kind.tail === 2 || kind.tail === 3;
  const fin: Fin = {
    ...{ outline, root: [TAIL_ROOT + 0.06, 0], reach: tailSize(kind).long * 1.15, bones: loose ? 110 : 70, dark: kind.id === 'clown' },
    ...{ colour: kind.id === 'tang' ? TANG_TAIL : kind.fin, opacity: kind.id === 'tang' || kind.id === 'gold' ? 0.97 : 0.85 },
  };
  if (kind.id === 'gold') {
    // A goldfish has two tails. The other one hangs behind.
    canvas.save();
    canvas.rotate(-13, TAIL_ROOT, 0);
    canvas.scale(0.94, 0.9);
    paintFin(canvas, { ...fin, colour: mix(kind.fin, [196, 84, 20], 0.5), opacity: 0.6 });
    canvas.restore();
  }
  paintFin(canvas, fin);
  if (kind.tail !== 3) return;
  inside(canvas, outline, () => {
    for (let i = 0; i < 4; i++) {
      const [x, y] = [TAIL_ROOT - 0.12 - 0.07 * i, (i % 2 ? -0.4 : 0.4) * hh];
      canvas.drawCircle(x, y, 0.05, fill([61, 158, 255], 0.65, 0.012));
      canvas.drawCircle(x, y, 0.02, fill([18, 36, 90], 0.6, 0.008));
    }
    canvas.drawPath(outline, line([255, 214, 92], 0.05, 0.8, 0.02));
  });
}

export function paintFish(canvas: SkCanvas, kind: FishSpecies) {
  const hh = kind.h / 2;
  paintTail(canvas, kind, hh);
  const [back, belly] = finPaths(kind, hh);
  const opacity = { betta: 0.85, tang: 0.9, clown: 0.8, gold: 0.85 }[kind.id as string] ?? 0.5;
  const fin = { reach: Math.max(0.3, hh * 1.9), colour: kind.fin, opacity, bones: 90, dark: kind.id === 'clown' };
  paintFin(canvas, { ...fin, outline: back, root: [0.05, -0.3 * hh] });
  paintFin(canvas, { ...fin, outline: belly, root: [0, 0.3 * hh] });
  if (kind.id === 'angel') {
    // Its bars run on into the fins, and two feelers hang from its chest.
    const [bar] = bars([[-0.06, 0.09]], 0, 2 * hh);
    for (const outline of [back, belly]) inside(canvas, outline, () => canvas.drawPath(bar, fill([31, 31, 36], 0.45, 0.02)));
    for (const far of [0, 0.05]) {
      canvas.drawPath(shape(`M.2 ${0.7 * hh}Q.16 ${1.3 * hh} ${-0.1 - far} ${1.72 * hh}`), line([236, 240, 244], 0.012, 0.8));
    }
  }
  paintBody(canvas, kind, hh);
}
