import type { SkCanvas } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, putTint } from '../../shared/atlas/tints';
import type { EveningArt } from './art';
import { chorusAt, type Evening, type Fly, heart, REST, RIM, seatAt } from './evening';
import { CROWNS, GARDEN, JAR, LANTERN } from './looks';
import { guestThere, tiredOn } from './sim';

const GOLD = [1, 0.84, 0.42] as const;
/** Mirrored pictures overlap by so much. */
const SEAM = 0.8;

/** A beetle with a lamp in its tail, and what that shines on. */
function putFly({ x, y, vx, vy, near, light, number, phase }: Fly, seconds: number, { parts, halos, dark }: EveningArt) {
  'worklet';
  const size = 0.98 * near;
  const grounded = phase === 'rest' || phase === 'hand';
  // who is tired lies on its side, and sits up as it leaves the leaf
  const lies = grounded ? smoothstep(24, 4, Math.hypot(x - REST.x, y - REST.y)) : 0;
  const turn = Math.max(-0.5, Math.min(0.5, vx / 160)) - 1.1 * lies;
  const glow = Math.min(1.2, light);
  const sits = grounded && Math.abs(vy) < 24;
  const beat = sits ? 1 : Math.floor(14 * seconds + 5 * number) % 2;
  putTint(parts, 2 + beat, x, -y, size, 0.85, 1, 1, 1, turn);
  putTint(parts, 1, x, -y, size, 1, lerp(0.8, 1, glow), lerp(0.8, 1, glow), 0.9, turn);
  const dim = dark ? 0.44 : 0.62;
  putTint(
    parts,
    0,
    x,
    -y,
    size * (1 + 0.07 * glow),
    1,
    lerp(dim, 1, glow),
    lerp(dim * 1.05, 0.95, glow),
    lerp(dim * 0.6, 0.56, glow),
    turn,
  );
  putTint(parts, 7, x, -y, size, 0.75, 1, 1, 1, turn);
  putTint(halos, 0, x, -y, (0.6 + 0.85 * glow) * size, 0.8 * glow, ...GOLD);
  putTint(halos, 0, x, -y, 3.4 * size, (phase === 'jar' ? 0.1 : 0.24) * glow, ...GOLD);
}

/** Those from other evenings: all beat together, a little later the higher they sit. With tonight's among them, the leaves shine too. */
function putFriends(evening: Evening, { halos }: EveningArt) {
  'worklet';
  const { friends, flies } = evening;
  const now = flies[0]?.turn ?? 0;
  let home = 0;
  for (const { phase } of flies) if (phase === 'tree') home += 1 / flies.length;
  for (const { x, y, r } of CROWNS)
    putTint(
      halos,
      0,
      x,
      -y,
      (1.7 * r) / 50,
      home * (0.1 + 0.5 * (chorusAt(evening, y) ?? heart((now + 1 - 0.0009 * (y - 500)) % 1))),
      ...GOLD,
    );
  for (let seat = 0; seat < Math.min(40, friends); seat++) {
    const { x, y } = seatAt(seat);
    const light = 0.12 + 0.8 * (chorusAt(evening, y) ?? heart((now + 1 - 0.0009 * (y - 500) - 0.04 * hash01(seat)) % 1));
    putTint(halos, 0, x, -y, 0.13, 1 * light, 1, 0.96, 0.7);
    putTint(halos, 0, x, -y, 0.5 + 0.2 * light, 0.5 * light, ...GOLD);
  }
}

const HOLLOW = { x: -176, y: 176 };

/** Somebody watches out of the bush. It blinks, looks after the nearest light, and is gone again. */
function drawGuest(canvas: SkCanvas, { seconds, flies, flame, echo, echoes }: Evening, { parts, shade }: EveningArt) {
  'worklet';
  const there = guestThere(seconds);
  let blink = Math.min(1, Math.abs(((seconds + 0.4) % 3.7) - 1.9) / 0.09);
  // it closes its eyes for as long as the lantern shone
  for (const { down, up } of echo) {
    const since = echoes - (down - echo[0].down);
    if (since > 0 && since < Math.max(0.16, up - down)) blink = 0;
  }
  drawSoft(canvas, HOLLOW.x, -HOLLOW.y, 40, 0.8 * there, shade);
  if (there * blink < 0.05) return;
  let [x, y, least] = [LANTERN.x, LANTERN.y + 60, 1e9];
  for (const one of flies) {
    const far = Math.hypot(one.x - HOLLOW.x, one.y - HOLLOW.y) / (0.2 + one.light);
    if (far < least) [x, y, least] = [one.x, one.y, far];
  }
  const far = Math.hypot(x - HOLLOW.x, y - HOLLOW.y) + 1;
  const bright = 0.62 + 0.38 * flame;
  for (const side of [-1, 1]) {
    const at = HOLLOW.x + 8.5 * side;
    putTint(parts, 5, at, -HOLLOW.y, there * blink, there, bright, bright, 0.8 * bright);
    putTint(parts, 6, at + (2.6 * (x - HOLLOW.x)) / far, -HOLLOW.y - (2.6 * (y - HOLLOW.y)) / far, there * blink, there);
  }
  drawTints(canvas, parts);
}

/** Where the lid is, and how it leans. */
export function lidPlace({ lid: { phase, since, up } }: Evening) {
  'worklet';
  const grass = { x: -138, y: 58, turn: -7 };
  const on = { x: RIM.x, y: RIM.y - 2 + up, turn: 0 };
  if (phase === 'grass') return grass;
  if (phase === 'off') {
    // Tossed back into the grass.
    const t = Math.min(1, since / 0.9);
    const rock = Math.exp(-5 * Math.max(0, since - 0.9)) * Math.sin(24 * (since - 0.9));
    return {
      x: lerp(on.x, grass.x, t),
      y: lerp(on.y, grass.y, t * t) + 190 * t * (1 - t),
      turn: grass.turn * t - 22 * Math.sin(Math.PI * t) + (t < 1 ? 0 : 5 * rock),
    };
  }
  if (phase !== 'closing') return on;
  const t = smoothstep(0, 0.62, since / 1.4);
  const down = smoothstep(0.66, 1, since / 1.4) ** 2;
  return {
    x: lerp(grass.x, on.x, t),
    y: lerp(lerp(grass.y, on.y + 58, Math.sin((t * Math.PI) / 2)), on.y, down),
    turn: grass.turn * (1 - t),
  };
}

export function drawEvening(canvas: SkCanvas, evening: Evening, area: PlayArea, art: EveningArt) {
  'worklet';
  const { halos, parts, gleam, paint, glass, brass, shade } = art;
  const { place, flies, seconds, flame, lid } = evening;
  if (place.y > GARDEN.height * place.scale)
    canvas.drawRect({ x: 0, y: 0, width: area.width, height: place.y - GARDEN.height * place.scale + 1 }, art.above);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.garden, paint);
  // In a wide window it goes on as in a mirror.
  const half = GARDEN.width / 2;
  for (const edge of place.x > half * place.scale + 1 ? [-half, half] : []) {
    canvas.save();
    canvas.translate(2 * edge - Math.sign(edge) * SEAM, 0);
    canvas.scale(-1, 1);
    drawStill(canvas, art.garden, paint);
    canvas.restore();
  }

  // What the lights throw on the leaves and the grass.
  let kept = 0;
  for (const { phase, light } of flies) if (phase === 'jar') kept += light;
  const full = Math.min(1, kept / Math.max(3, 0.7 * flies.length));
  putTint(halos, 0, JAR.x, -JAR.y - 80, 4.4, 0.42 * full, ...GOLD);
  putTint(halos, 0, LANTERN.x, -LANTERN.y - 50, 2.5 + 0.9 * flame, 0.16 + 0.4 * flame, 1, 0.7, 0.34);
  drawTints(canvas, halos);
  drawGuest(canvas, evening, art);

  canvas.save();
  canvas.translate(0, -JAR.y + 6);
  canvas.scale(1, 0.24);
  drawSoft(canvas, JAR.x + 14, 0, 132, 0.8, shade);
  drawSoft(canvas, LANTERN.x + 8, (JAR.y - LANTERN.y) / 0.24, 76, 0.75, shade);
  canvas.restore();

  const loose = lidPlace(evening);
  drawStamp(canvas, art.back, JAR.x, -JAR.y, 1, glass);
  for (const one of flies) if (one.phase === 'jar') putFly(one, seconds, art);
  drawTints(canvas, halos);
  drawTints(canvas, parts);
  drawStamp(canvas, art.front, JAR.x, -JAR.y, 1, glass);
  putTint(gleam, 0, JAR.x, -JAR.y, 1, 0.42 * full, ...GOLD);
  drawTints(canvas, gleam);

  if (lid.phase === 'grass' || (lid.phase === 'off' && lid.since > 0.85)) {
    canvas.save();
    canvas.translate(loose.x + 6, -loose.y + 8);
    canvas.scale(1, 0.26);
    drawSoft(canvas, 0, 0, 92, 0.75, shade);
    canvas.restore();
  }
  drawStamp(canvas, art.lid, loose.x, -loose.y, 1, brass, loose.turn);

  const sway = 1 + 0.06 * Math.sin(9 * seconds) + 0.04 * Math.sin(23 * seconds);
  putTint(parts, 4, LANTERN.x, -LANTERN.y - 44 * LANTERN.size, (0.8 + 1 * flame) * sway, 0.75 + 0.25 * flame);
  drawTints(canvas, parts);
  drawStamp(canvas, art.lantern, LANTERN.x, -LANTERN.y, LANTERN.size, brass);
  putTint(halos, 0, LANTERN.x, -LANTERN.y - 50 * LANTERN.size, 1.1 + 1.1 * flame, 0.34 + 0.6 * flame, 1, 0.78, 0.42);

  if (tiredOn(evening.number)) {
    canvas.save();
    canvas.translate(REST.x + 4, -REST.y + 13);
    canvas.scale(1, 0.3);
    drawSoft(canvas, 0, 0, 42, 0.7, shade);
    canvas.restore();
    const dim = art.dark ? 0.62 : 0.95;
    putTint(parts, 8, REST.x, -REST.y + 16, 1.7, 1, dim, dim, dim);
    drawTints(canvas, parts);
  }
  if (evening.dusk > 0) {
    const { scale } = place;
    const deep = smoothstep(0, 1, evening.dusk);
    art.dusk.setAlphaf((art.dark ? 0.4 : 0.96) * deep);
    canvas.drawRect({ x: -place.x / scale, y: -place.y / scale, width: area.width / scale, height: area.height / scale }, art.dusk);
    // the lantern stays on, and each light in the trees is seen from afar
    putTint(halos, 0, LANTERN.x, -LANTERN.y - 50 * LANTERN.size, 3.6, 0.5 * deep, 1, 0.72, 0.36);
    for (const { phase, x, y, light } of flies) if (phase === 'tree') putTint(halos, 0, x, -y, 1.5, 0.6 * deep * light, ...GOLD);
  }
  putFriends(evening, art);
  for (const one of flies) if (one.phase !== 'jar') putFly(one, seconds, art);
  drawTints(canvas, halos);
  drawTints(canvas, parts);
  canvas.restore();
}
