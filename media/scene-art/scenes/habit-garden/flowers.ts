import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line, onto, oval, type Point, placed, polygon } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { mix, PLANTS } from '@/mini-apps/mind/habit-garden/plants';
import { type Leaf, paintLeaf } from './leaf';

const UP = -Math.PI / 2;
const GOLDEN_ANGLE = 2.39996;

/** Petals around a middle, none quite like the next. Those that lie below come first. */
function paintRing(canvas: SkCanvas, count: number, turn: number, uneven: number, petal: Omit<Leaf, 'angle'>) {
  for (let k = 0; k < count; k++) {
    const i = (k * 5) % count; // neighbours overlap now this way, now that way
    const angle = (i / count) * 2 * Math.PI + turn;
    const seed = i + 31 * turn;
    paintLeaf(canvas, {
      fold: 0.16,
      ...petal,
      angle: angle + 0.4 * uneven * wobble(seed),
      length: petal.length * (1 + uneven * wobble(seed + 0.2)),
      curl: 1.6 * uneven * wobble(seed + 0.4),
      seed,
    });
  }
}

export function paintSunflower(canvas: SkCanvas, at: Point, H: number) {
  const { petal, petal2 } = PLANTS.sunflower;
  const r = 0.075 * H;
  paintRing(canvas, 13, 0.1, 0.08, {
    at,
    length: 0.15 * H,
    width: 0.024 * H,
    form: 'ray',
    colours: ['#3F8F45', '#7CC56E'],
    shade: '#2E6E38',
  });
  paintRing(canvas, 18, Math.PI / 18, 0.09, {
    at,
    length: 0.172 * H,
    width: 0.029 * H,
    form: 'ray',
    colours: ['#C9650F', petal2],
    shade: '#D97A12',
    ribs: 3,
    ribColour: '#B85A10',
    rim: 0.35,
    shadow: 0.3,
  });
  paintRing(canvas, 18, 0, 0.08, {
    at,
    length: 0.155 * H,
    width: 0.029 * H,
    form: 'ray',
    colours: ['#E98A14', mix(petal, '#FFE07A', 0.45)],
    shade: '#F09A1C',
    ribs: 3,
    ribColour: '#D9801A',
    rim: 0.6,
    shadow: 0.32,
  });
  const [x, y] = at;
  canvas.drawCircle(x + 0.006 * H, y + 0.01 * H, 1.1 * r, onto(fill('#5A2408', 0.55, 0.016 * H)));
  canvas.drawCircle(
    x,
    y,
    r,
    around([x, y], r, [
      [0, '#6B5A2A'],
      [0.32, '#5A3A1C'],
      [0.6, '#3C2010'],
      [0.86, '#7A4720'],
      [1, '#8A5530'],
    ]),
  );
  // Florets in the spirals of a real head: green and closed within, open and full of pollen at the edge.
  for (let i = 0; i < 300; i++) {
    const part = Math.sqrt((i + 0.5) / 300);
    const a = GOLDEN_ANGLE * i;
    const [fx, fy] = [x + part * r * 0.99 * Math.cos(a), y + part * r * 0.99 * Math.sin(a)];
    const size = r * (0.028 + 0.03 * part);
    const colour = part > 0.74 ? mix('#C9822C', '#F2BE55', 0.5 + 0.5 * wobble(i)) : part > 0.4 ? '#7E4C24' : '#A3A050';
    canvas.drawCircle(fx + 0.3 * size, fy + 0.5 * size, size, fill('#1E0F07', 0.5));
    canvas.drawCircle(fx, fy, 0.8 * size, fill(colour, part > 0.74 ? 0.95 : 0.75));
  }
  canvas.drawCircle(
    x,
    y,
    r,
    around([x - 0.45 * r, y - 0.55 * r], 1.7 * r, [
      [0, '#FFE6B0', 0.3],
      [0.45, '#FFE6B0', 0],
      [1, '#160A04', 0.5],
    ]),
  );
}

export function paintSunflowerBud(canvas: SkCanvas, at: Point, H: number) {
  const { petal, petal2, leaf, leaf2 } = PLANTS.sunflower;
  const ray = { at, form: 'ray', colours: [petal2, petal], shade: '#D98A12', rim: 0.5 } as const;
  paintRing(canvas, 13, 0.2, 0.12, { ...ray, length: 0.092 * H, width: 0.015 * H });
  paintRing(canvas, 10, 0, 0.1, { ...ray, length: 0.084 * H, width: 0.016 * H, colours: [petal2, mix(petal, '#FFE88A', 0.4)] });
  paintRing(canvas, 11, 0.14, 0.12, {
    at,
    form: 'leaflet',
    shade: leaf2,
    length: 0.076 * H,
    width: 0.0125 * H,
    colours: [leaf2, leaf],
    fold: 0.3,
  });
  const [x, y] = at;
  canvas.drawCircle(
    x,
    y,
    0.054 * H,
    around([x - 0.02 * H, y - 0.024 * H], 0.085 * H, [
      [0, mix(leaf, '#E4F4A8', 0.35)],
      [0.5, leaf],
      [1, leaf2],
    ]),
  );
  // The green cover still closes over the middle, scale upon scale.
  for (const [count, out, length, width, turn] of [
    [13, 0.056, 0.04, 0.0125, 0.1],
    [10, 0.043, 0.036, 0.0125, 0.35],
    [7, 0.029, 0.029, 0.011, 0.1],
  ])
    for (let i = 0; i < count; i++) {
      const a = (i / count) * 2 * Math.PI + turn;
      paintLeaf(canvas, {
        at: [x + out * H * Math.cos(a), y + out * H * Math.sin(a)],
        angle: a + Math.PI + 0.14 * wobble(i + count),
        length: length * H,
        width: width * H,
        form: 'leaflet',
        colours: [leaf2, mix(leaf, '#DDF2A0', 0.3)],
        shade: leaf2,
        shadow: 0.32,
        rim: 0.5,
        seed: i + count,
      });
    }
  canvas.drawCircle(
    x,
    y,
    0.011 * H,
    around([x, y], 0.011 * H, [
      [0, petal],
      [1, petal2, 0.2],
    ]),
  );
}

const TULIP = { form: 'cup', shade: '#C8487A', fold: 0.16, ribs: 9, ribColour: '#D04A7C' } as const;

/** Buds are green at first and colour from the tip. */
export function paintTulipBud(canvas: SkCanvas, at: Point, H: number, ripe = true) {
  const [x, y] = at;
  const green = '#A9CF8A';
  const tip = ripe ? PLANTS.tulip.petal : '#CFE3A6';
  const side = ripe ? PLANTS.tulip.petal2 : '#93BF7C';
  const common = ripe ? TULIP : { ...TULIP, shade: '#5F9A5C', ribColour: '#6FA868' };
  paintLeaf(canvas, {
    ...common,
    at: [x + 0.012 * H, y],
    angle: UP + 0.08,
    length: 0.126 * H,
    width: 0.036 * H,
    colours: [mix(side, green, 0.5), side],
    seed: 2,
  });
  paintLeaf(canvas, {
    ...common,
    at: [x - 0.012 * H, y],
    angle: UP - 0.1,
    length: 0.122 * H,
    width: 0.034 * H,
    colours: [mix(side, green, 0.6), side],
    seed: 3,
  });
  paintLeaf(canvas, { ...common, at, angle: UP, length: 0.13 * H, width: 0.035 * H, curl: 0.12, colours: [green, tip], rim: 0.6, seed: 4 });
}

export function paintTulip(canvas: SkCanvas, at: Point, H: number) {
  const { petal, petal2 } = PLANTS.tulip;
  const [x, y] = at;
  const deep = mix(petal2, '#9C2552', 0.35);
  const cup = (turn: number, length: number, width: number, curl: number, colours: [string, string], seed: number, dx = 0, shadow = 0.34) =>
    paintLeaf(canvas, {
      ...TULIP,
      at: [x + dx * H, y],
      angle: UP + turn,
      length: length * H,
      width: width * H,
      curl,
      colours,
      seed,
      shadow,
      rim: 0.55,
    });
  // The far side of the cup, seen from within; then the sides, which bulge and lean back over the middle.
  cup(-0.13, 0.186, 0.046, -0.12, [deep, petal2], 5, -0.012);
  cup(0.15, 0.182, 0.046, 0.12, [deep, petal2], 6, 0.012);
  cup(-0.27, 0.196, 0.056, 0.62, [mix(petal2, '#F0D9A0', 0.3), mix(petal, petal2, 0.2)], 7, -0.022);
  cup(0.27, 0.196, 0.056, -0.62, [mix(petal2, '#F0D9A0', 0.3), mix(petal, petal2, 0.5)], 8, 0.022);
  paintLeaf(canvas, {
    ...TULIP,
    at: [x, y + 0.005 * H],
    angle: UP,
    length: 0.182 * H,
    width: 0.06 * H,
    colours: [mix(petal, '#F6E3B0', 0.45), '#FFB4CB'],
    shade: petal2,
    midrib: '#FFD3E0',
    rim: 0.75,
    shadow: 0.4,
    seed: 9,
  });
}

export function paintDaisyBud(canvas: SkCanvas, at: Point, H: number) {
  const { leaf, leaf2 } = PLANTS.daisy;
  const [x, y] = at;
  for (let i = 0; i < 9; i++) {
    const t = i / 4 - 1;
    paintLeaf(canvas, {
      at: [x + 0.008 * H * t, y - 0.006 * H],
      angle: UP + 0.5 * t,
      length: (0.056 - 0.006 * Math.abs(t)) * H,
      width: 0.0085 * H,
      form: 'strap',
      curl: -0.9 * t,
      colours: ['#DCD4EA', i % 3 ? '#FFFFFF' : '#FBE3EE'],
      shade: '#B9AECF',
      seed: i,
    });
  }
  for (const turn of [-0.95, 0.95, -0.55, 0.55, 0])
    paintLeaf(canvas, {
      at: [x, y + 0.004 * H],
      angle: UP + turn,
      length: 0.036 * H,
      width: 0.0105 * H,
      form: 'leaflet',
      curl: -1.1 * turn,
      colours: [leaf2, leaf],
      shade: leaf2,
      rim: 0.5,
      seed: turn,
    });
}

/** Seen a little from the side: each flower tilts its own way. */
export function paintDaisy(canvas: SkCanvas, at: Point, H: number, size: number, seed: number) {
  const { petal, center } = PLANTS.daisy;
  const r = 0.034 * H * size;
  placed(canvas, at, 0.22 * wobble(seed), () => {
    canvas.scale(1, 0.9);
    const ray = {
      at: [0, 0] as const,
      width: 0.0185 * H * size,
      form: 'strap',
      shade: '#A79BC4',
      fold: 0.1,
      ribs: 2,
      ribColour: '#A99CC6',
    } as const;
    paintRing(canvas, 14, 0.22 + seed, 0.07, { ...ray, length: 0.104 * H * size, colours: ['#B9AFD0', '#E6DEF2'], shadow: 0.25, rim: 0.3 });
    paintRing(canvas, 14, seed, 0.07, { ...ray, length: 0.1 * H * size, colours: ['#D5CBE4', petal], shadow: 0.28, rim: 0.8 });
    canvas.drawCircle(0.1 * r, 0.22 * r, 1.12 * r, onto(fill('#5A4478', 0.42, 0.25 * r)));
    canvas.drawCircle(
      0,
      0,
      r,
      around([-0.35 * r, -0.45 * r], 1.6 * r, [
        [0, '#FFE98F'],
        [0.45, center],
        [0.8, '#F0A81E'],
        [1, '#B86A0C'],
      ]),
    );
    for (let i = 0; i < 110; i++) {
      const part = Math.sqrt((i + 0.5) / 110);
      const a = GOLDEN_ANGLE * i;
      const [x, y] = [part * 0.96 * r * Math.cos(a), part * 0.96 * r * Math.sin(a)];
      canvas.drawCircle(x + 0.03 * r, y + 0.045 * r, 0.062 * r, fill('#A85A08', 0.55));
      canvas.drawCircle(x, y, 0.05 * r, fill(part < 0.35 ? '#E9E07A' : '#FFE27A', 0.95));
    }
  });
}

/** A petal of a rose seen from above: it stands around the middle and folds its rim outwards. */
function rosePetal(
  canvas: SkCanvas,
  [x, y]: Point,
  a: number,
  inner: number,
  outer: number,
  spread: number,
  colours: readonly [string, string],
  seed: number,
) {
  const steps = 18;
  const edge: Point[] = [];
  const fold: Point[] = [];
  for (let i = 0; i <= steps; i++) {
    const t = (2 * i) / steps - 1;
    const angle = a + t * spread;
    const swell = (1 - Math.abs(t) ** 3.2) ** 0.55;
    const point = 1 + 0.05 * Math.exp(-18 * (t - 0.15 * wobble(seed)) ** 2) + 0.025 * wobble(seed + i * 0.03);
    const out = inner + (outer - inner) * swell * point;
    edge.push([x + out * Math.cos(angle), y + out * 0.95 * Math.sin(angle)]);
    const back = inner + (outer - inner) * swell * point * (1 - 0.2 * swell * (1 + 0.4 * wobble(seed + 2)));
    fold.push([x + back * Math.cos(angle), y + back * 0.95 * Math.sin(angle)]);
  }
  const whole = polygon([[x, y], ...edge]);
  canvas.save();
  canvas.translate(0.05 * outer, 0.1 * outer);
  canvas.drawPath(whole, onto(fill('#4A0712', 0.5, 0.07 * outer)));
  canvas.restore();
  canvas.drawPath(
    whole,
    around([x, y], outer * 1.02, [
      [0, mix(colours[0], '#5A0A18', 0.45)],
      [Math.max(0.05, inner / outer), colours[0]],
      [1, colours[1]],
    ]),
  );
  const towardsLight = 0.5 - 0.5 * (Math.cos(a) * 0.6 + Math.sin(a) * 0.8);
  canvas.drawPath(polygon([...edge, ...fold.reverse()]), fill(mix(colours[1], '#FFE3E0', 0.2 + 0.45 * towardsLight), 0.75, 0.012 * outer));
  canvas.drawPath(polygon(edge.slice(2, -2), false), line('#FFF1EE', Math.max(0.35, 0.018 * outer), 0.25 + 0.45 * towardsLight));
}

export function paintRose(canvas: SkCanvas, at: Point, H: number) {
  const { petal, petal2, center, leaf, leaf2 } = PLANTS.rose;
  const [x, y] = at;
  for (const turn of [-2.3, 2.3, -1.75, 1.8, 3.1])
    paintLeaf(canvas, {
      at: [x, y + 0.045 * H],
      angle: UP + turn,
      length: 0.068 * H,
      width: 0.0125 * H,
      form: 'leaflet',
      curl: -0.6 * Math.sign(turn),
      colours: [leaf2, leaf],
      shade: leaf2,
      seed: turn,
    });
  // From the outside in, each ring turned against the one before, closer and deeper in colour.
  const rings: [count: number, inner: number, outer: number, spread: number, light: number][] = [
    [6, 0.05, 0.098, 0.74, 0.25],
    [5, 0.04, 0.082, 0.84, 0.5],
    [5, 0.03, 0.064, 0.86, 0.75],
    [4, 0.02, 0.047, 1, 0.55],
    [3, 0.012, 0.032, 1.25, 0.3],
  ];
  rings.forEach(([count, inner, outer, spread, light], ring) => {
    for (let i = 0; i < count; i++) {
      const a = (i / count) * 2 * Math.PI + 0.3 + 0.62 * ring + 0.1 * wobble(ring + i);
      const colours = [mix(center, petal2, 0.25 + 0.5 * light), mix(petal2, petal, 0.35 + 0.65 * light)] as const;
      rosePetal(canvas, at, a, inner * H, outer * H * (1 + 0.05 * wobble(i + 9 * ring)), spread, colours, ring * 10 + i);
    }
  });
  // The heart is still rolled up.
  canvas.drawOval(
    oval(x, y, 0.0165 * H, 0.0155 * H),
    around([x, y], 0.017 * H, [
      [0, '#6E1020'],
      [1, center],
    ]),
  );
  const roll: Point[] = [];
  for (let i = 0; i <= 34; i++) {
    const a = 0.36 * i + 2;
    const out = 0.0165 * H * (1 - i / 38);
    roll.push([x + out * Math.cos(a), y + 0.93 * out * Math.sin(a)]);
  }
  canvas.drawPath(polygon(roll, false), line(mix(petal, '#FFFFFF', 0.15), Math.max(0.5, 0.0042 * H), 0.9));
}

export function paintRoseBud(canvas: SkCanvas, at: Point, H: number) {
  const { petal, petal2, center, leaf, leaf2 } = PLANTS.rose;
  const [x, y] = at;
  const bud = { form: 'cup', shade: center, fold: 0.22, rim: 0.5 } as const;
  paintLeaf(canvas, {
    ...bud,
    at: [x + 0.006 * H, y + 0.006 * H],
    angle: UP + 0.1,
    length: 0.1 * H,
    width: 0.03 * H,
    colours: [center, petal2],
    seed: 1,
  });
  paintLeaf(canvas, {
    ...bud,
    at: [x - 0.006 * H, y + 0.008 * H],
    angle: UP - 0.2,
    length: 0.094 * H,
    width: 0.027 * H,
    curl: 0.5,
    colours: [center, petal],
    seed: 2,
  });
  paintLeaf(canvas, {
    ...bud,
    at: [x + 0.006 * H, y + 0.01 * H],
    angle: UP + 0.24,
    length: 0.088 * H,
    width: 0.028 * H,
    curl: -0.62,
    colours: [petal2, mix(petal, '#FFD9D6', 0.25)],
    seed: 3,
  });
  canvas.drawOval(
    oval(x, y + 0.006 * H, 0.0165 * H, 0.0145 * H),
    around([x - 0.006 * H, y], 0.022 * H, [
      [0, leaf],
      [1, leaf2],
    ]),
  );
  for (const turn of [-0.95, 0.95, -0.36, 0.42])
    paintLeaf(canvas, {
      at: [x, y + 0.004 * H],
      angle: UP + turn,
      length: (Math.abs(turn) > 0.5 ? 0.064 : 0.056) * H,
      width: 0.0115 * H,
      form: 'leaflet',
      curl: (Math.abs(turn) > 0.5 ? 0.7 : -0.6) * Math.sign(turn),
      colours: [leaf2, leaf],
      shade: leaf2,
      rim: 0.45,
      seed: turn,
    });
}
