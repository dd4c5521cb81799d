/**
 * An outline that can be asked how far away it is, by the game and by a shader, whose `p` is the place. Inside it is less than nothing.
 * `code` adds lines to a shader's function, and gives the name of its answer: calls within calls are not understood by all of them.
 */
export type Form = { far: (x: number, y: number) => number; code: (lines: string[]) => string };

const text = (...numbers: number[]) => numbers.map((one) => one.toFixed(4)).join(', ');
const put = (call: string) => (lines: string[]) => {
  lines.push(`float f${lines.length} = ${call};`);
  return `f${lines.length - 1}`;
};
const blend = (a: number, b: number, soft: number) => {
  const h = Math.max(soft - Math.abs(a - b), 0) / soft;
  return Math.min(a, b) - h * h * soft * 0.25;
};

export const disc = (x: number, y: number, r: number): Form => ({
  far: (px, py) => Math.hypot(px - x, py - y) - r,
  code: put(`(length(p - float2(${text(x, y)})) - ${text(r)})`),
});

/** A tube bent to a circle. */
export const ring = (x: number, y: number, r: number, thick: number): Form => ({
  far: (px, py) => Math.abs(Math.hypot(px - x, py - y) - r) - thick,
  code: put(`ring(p - float2(${text(x, y)}), float2(${text(r - thick, r + thick)}))`),
});

/** From one place to another, at each end as thick as its radius. */
export const bar = (ax: number, ay: number, ra: number, bx: number, by: number, rb = ra): Form => ({
  far(px, py) {
    const [wx, wy] = [bx - ax, by - ay];
    const along = Math.min(1, Math.max(0, ((px - ax) * wx + (py - ay) * wy) / (wx * wx + wy * wy)));
    return Math.hypot(px - ax - along * wx, py - ay - along * wy) - ra - along * (rb - ra);
  },
  code: put(`bar(p, float4(${text(ax, ay, bx, by)}), float2(${text(ra, rb)}))`),
});

/** Half its width and height, how round its corners are, and how far it is turned. */
export const box = (x: number, y: number, a: number, b: number, round: number, turn = 0): Form => {
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  return {
    far(px, py) {
      const [dx, dy] = [px - x, py - y];
      const [u, v] = [Math.abs(c * dx + s * dy) - a + round, Math.abs(c * dy - s * dx) - b + round];
      return Math.hypot(Math.max(u, 0), Math.max(v, 0)) + Math.min(Math.max(u, v), 0) - round;
    },
    code: put(`box(p - float2(${text(x, y)}), float2(${text(c, s)}), float3(${text(a, b, round)}))`),
  };
};

/** Both, with a soft seam. */
export const join = (one: Form, two: Form, soft = 0.01): Form => ({
  far: (x, y) => blend(one.far(x, y), two.far(x, y), soft),
  code: (lines) => put(`blend(${one.code(lines)}, ${two.code(lines)}, ${text(soft)})`)(lines),
});

export const cut = (one: Form, off: Form, soft = 0.01): Form => ({
  far: (x, y) => -blend(-one.far(x, y), off.far(x, y), soft),
  code: (lines) => put(`-blend(-${one.code(lines)}, ${off.code(lines)}, ${text(soft)})`)(lines),
});

export const FORMS = `
float blend(float a, float b, float soft) {
  float h = max(soft - abs(a - b), 0.0) / soft;
  return min(a, b) - h * h * soft * 0.25;
}
float ring(float2 p, float2 r) {
  float far = length(p);
  return max(far - r.y, r.x - far);
}
float bar(float2 p, float4 ends, float2 r) {
  float2 way = ends.zw - ends.xy;
  float along = clamp(dot(p - ends.xy, way) / dot(way, way), 0.0, 1.0);
  return length(p - ends.xy - along * way) - mix(r.x, r.y, along);
}
float box(float2 p, float2 turn, float3 size) {
  float2 q = abs(float2(turn.x * p.x + turn.y * p.y, turn.x * p.y - turn.y * p.x)) - size.xy + size.z;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - size.z;
}`;
