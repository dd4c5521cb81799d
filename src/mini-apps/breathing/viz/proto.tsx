/*
 * Draws a flower that opens and closes in a slow cycle, either as a tree of Skia components or as
 * one picture recorded anew for each frame. `Proto` owns the clock: its frame callback moves
 * `time` on and works out `fill`, from 0 for closed to 1 for open, and derived values turn both
 * into angles, sizes and shader uniforms without a React render. Both ways take their petals from
 * `LAYERS`, `shape` and `vein`, while the glow, the outlines and the position are written out in
 * each.
 */
import { Canvas, Circle, Fill, Group, LinearGradient, Oval, Path, Picture, RadialGradient, Shader, Skia, vec, BlurMask, PaintStyle, TileMode, BlurStyle, type SkPicture, type SkCanvas } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { useDerivedValue, useFrameCallback, useSharedValue, type SharedValue } from 'react-native-reanimated';

/**
 * The result is premultiplied, so no channel may exceed alpha: grain above zero goes into both,
 * and grain below zero only into alpha, which darkens. `Imperative` passes the uniforms as bare
 * numbers in the order declared here, so the two must change together.
 */
const fx = Skia.RuntimeEffect.Make(`
uniform float2 res; uniform float time; uniform float fill; uniform float2 c; uniform float glowR;
float hash(float2 p){ float3 k = fract(float3(p.xyx)*0.1031); k += dot(k, k.yzx+33.33); return fract((k.x+k.y)*k.z);}
float noise(float2 p){ float2 i=floor(p); float2 f=p-i; f=f*f*(3.0-2.0*f);
 return mix(mix(hash(i),hash(i+float2(1,0)),f.x),mix(hash(i+float2(0,1)),hash(i+float2(1,1)),f.x),f.y);}
float fbm(float2 p){ float s=0.5*noise(p); p=2.03*p+float2(17.1,9.3); s+=0.25*noise(p); p=2.03*p+float2(17.1,9.3); return s+0.125*noise(p);}
half4 main(float2 xy){
 float2 uv=xy/res;
 float top=smoothstep(0.0,0.1,uv.y);
 float d=distance(xy,c)/max(glowR,1.0);
 float g=exp(-1.5*d*d)*0.3*(0.4+0.6*fill)*top;
 float2 q=float2(2.4*(res.x/res.y)*uv.x+0.016*time, 3.2*uv.y-0.005*time);
 float m=fbm(q+float2(fbm(0.6*q+0.012*time),0));
 float mi=smoothstep(0.3,0.72,m)*0.2*top;
 float n=(hash(xy)-0.5)*0.06;
 float a=clamp(g+mi+abs(n),0.0,1.0);
 return half4(half3(float3(1.0,0.8,0.6)*(g+mi)+max(n,0.0)),a);
}`)!;
const flat = Skia.RuntimeEffect.Make(`uniform float2 res; uniform float time; half4 main(float2 xy){ return half4(half(fract(time)*0.1),0,0,1);}`)!;

function Atmos({ width, height, time, fill, which }: any) {
  // Keys have to match the uniforms that the chosen shader declares. The glow's radius runs from
  // 180 at `fill` 0 to 270 at 1.
  const u = useDerivedValue(() => which === 'flat' ? { res: [width, height], time: time.value } : ({ res: [width, height], time: time.value, fill: fill.value, c: [width / 2, height / 3], glowR: 150 * (1.2 + 0.6 * fill.value) }));
  return <Fill><Shader source={which === 'flat' ? flat : fx} uniforms={u as any} /></Fill>;
}
/**
 * Rings from back to front, since later ones are painted over earlier ones. `len` and `w` are
 * shares of `R`; `closed` and `open` are the outermost petal's angle in radians. `n` must be at
 * least 2, because the petals are spread by dividing by `n - 1`.
 */
const LAYERS = [
  { n: 7, len: 0.92, w: 0.3, closed: 0.16, open: 1.32, colors: ['#E9B3A0', '#FFF3EA'] },
  { n: 5, len: 0.86, w: 0.32, closed: 0.1, open: 0.92, colors: ['#E3A08B', '#FFE8DC'] },
  { n: 3, len: 0.8, w: 0.34, closed: 0.06, open: 0.5, colors: ['#DA8B78', '#FFDDCF'] },
];
/**
 * The base lies at the origin and the tip at `-pl`, so that a rotation swings the petal about its
 * base. `pw` places the control points: the curve itself reaches only about 0.63 of it to each
 * side.
 */
function shape(pl: number, pw: number) {
  return Skia.Path.MakeFromSVGString(`M 0 0 C ${0.95 * pw} ${-0.22 * pl} ${0.72 * pw} ${-0.8 * pl} 0 ${-pl} C ${-0.72 * pw} ${-0.8 * pl} ${-0.95 * pw} ${-0.22 * pl} 0 0 Z`)!;
}
function vein(pl: number) { return Skia.Path.MakeFromSVGString(`M 0 ${-0.08 * pl} Q ${0.02 * pl} ${-0.5 * pl} 0 ${-0.86 * pl}`)!; }

function Petal({ path, vein, a, layer, fill, len }: any) {
  // `a` runs from -1 to 1 across a ring, so the middle petal stays upright. At `a` 1 in the first
  // ring, half a breath gives 0.16 + 1.16 * 0.5 = 0.74 radians. The scale comes after the rotation
  // in the list, so it stretches the petal along its own length.
  const transform = useDerivedValue(() => [{ rotate: a * (layer.closed + (layer.open - layer.closed) * fill.value) }, { scaleY: 0.9 + 0.1 * fill.value }]);
  return (
    <Group transform={transform}>
      <Path path={path}><LinearGradient start={vec(0, 0)} end={vec(0, -len)} colors={layer.colors} /></Path>
      <Path path={path} style="stroke" strokeWidth={1} color="rgba(160,84,62,0.3)" />
      <Path path={vein} style="stroke" strokeWidth={1} color="rgba(255,255,255,0.35)" />
    </Group>
  );
}
function Lotus({ R, hero, fill }: any) {
  const rings = useMemo(() => LAYERS.map((l) => ({ l, p: shape(l.len * R, l.w * R), v: vein(l.len * R) })), [R]);
  const r = useDerivedValue(() => R * (0.55 + 0.55 * fill.value));
  const o = useDerivedValue(() => 0.35 + 0.45 * fill.value);
  return (
    <Group transform={hero}>
      <Oval x={-0.6 * R} y={0.5 * R} width={1.2 * R} height={0.9 * R} color="#F6C9B6" opacity={o}><BlurMask blur={0.18 * R} style="normal" /></Oval>
      <Circle r={r} color="#FFD2B8" opacity={o}><BlurMask blur={0.35 * R} style="normal" /></Circle>
      <Group transform={[{ translateY: 0.45 * R }]}>
        {rings.map(({ l, p, v }) => Array.from({ length: l.n }, (_, i) => <Petal key={`${l.n}${i}`} path={p} vein={v} a={(2 * i) / (l.n - 1) - 1} layer={l} fill={fill} len={l.len * R} />))}
      </Group>
    </Group>
  );
}

const stroke = Skia.Paint(); stroke.setStyle(PaintStyle.Stroke); stroke.setStrokeWidth(1); stroke.setAntiAlias(true); stroke.setColor(Skia.Color('rgba(160,84,62,0.3)'));
const stroke2 = Skia.Paint(); stroke2.setStyle(PaintStyle.Stroke); stroke2.setStrokeWidth(1); stroke2.setAntiAlias(true); stroke2.setColor(Skia.Color('rgba(255,255,255,0.35)'));
function Imperative({ width, height, R, fill, time, atmos, parts }: any) {
  const rings = useMemo(() => LAYERS.map((l) => { const p = Skia.Paint(); p.setAntiAlias(true); p.setShader(Skia.Shader.MakeLinearGradient(vec(0, 0), vec(0, -l.len * R), l.colors.map((c) => Skia.Color(c)), null, TileMode.Clamp)); return { l, p: shape(l.len * R, l.w * R), v: vein(l.len * R), paint: p }; }), [R]);
  const blob = useMemo(() => { const p = Skia.Paint(); p.setAntiAlias(true); p.setColor(Skia.Color('#FFD2B8')); p.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.35 * R, true)); return p; }, [R]);
  const bg = useMemo(() => Skia.Paint(), []);
  const last = useSharedValue<SkPicture[]>([]);
  const rec = useMemo(() => Skia.PictureRecorder(), []);
  const picture = useDerivedValue(() => {
    const canvas: SkCanvas = rec.beginRecording(Skia.XYWHRect(0, 0, width, height));
    const f = fill.value;
    if (atmos) {
      // Seven numbers, in the order of the shader's declarations: `res` and `c` take two each.
      const sh = fx.makeShader([width, height, time.value, f, width / 2, height / 3, 150 * (1.2 + 0.6 * f)]);
      bg.setShader(sh); canvas.drawPaint(bg); (sh as any).dispose();
    }
    // Moves the origin only after the backdrop is painted, because a shader's coordinates follow
    // the canvas matrix.
    canvas.translate(width / 2, height * 0.4);
    blob.setAlphaf(0.35 + 0.45 * f);
    if (parts.includes('c')) canvas.drawCircle(0, 0, R * (0.55 + 0.55 * f), blob);
    if (parts.includes('o')) canvas.drawOval(Skia.XYWHRect(-0.6 * R, 0.5 * R, 1.2 * R, 0.9 * R), blob);
    canvas.translate(0, 0.45 * R);
    for (const { l, p, v, paint } of rings) for (let i = 0; i < l.n; i++) {
      const a = (2 * i) / (l.n - 1) - 1;
      // The canvas wants degrees where `Petal` uses radians: 1.32 becomes about 75.6. Saving and
      // restoring lets each petal start from the same origin.
      canvas.save(); canvas.rotate(((a * (l.closed + (l.open - l.closed) * f)) * 180) / Math.PI, 0, 0); canvas.scale(1, 0.9 + 0.1 * f);
      if (parts.includes('p')) canvas.drawPath(p, paint); if (parts.includes('s')) canvas.drawPath(p, stroke); if (parts.includes('v')) canvas.drawPath(v, stroke2);
      canvas.restore();
    }
    const pic = rec.finishRecordingAsPicture();
    // A fourth picture pushes out and frees the oldest, so the one just handed over and the two
    // before it stay usable. The array is changed in place: assigning `last.value` would set off
    // this derived value again.
    const old = last.value; old.push(pic); if (old.length > 3) (old.shift() as any).dispose();
    return pic;
  });
  return <Picture picture={picture} />;
}

export default function Proto(props: any) {
  // Each letter of `parts` switches on one piece of the recorded version: circle, oval, petals,
  // their strokes, veins. The component version ignores it.
  const { what = 'lotus', atmos, parts = 'copsv' } = props;
  const { width, height } = useWindowDimensions();
  const time = useSharedValue(0);
  const fill = useSharedValue(0);
  // The first frame has no predecessor and counts as 16 ms. A full cycle lasts 2π / 0.6, about
  // 10.5 seconds, and starts closed.
  useFrameCallback((i) => { time.value += (i.timeSincePreviousFrame ?? 16) / 1000; fill.value = 0.5 - 0.5 * Math.cos(time.value * 0.6); });
  const R = 0.36 * width;
  const hero = useDerivedValue(() => [{ translateX: width / 2 }, { translateY: height * 0.4 }]);
  return (
    <View style={{ flex: 1, backgroundColor: '#EED8C4' }}>
      <Canvas style={{ width, height }}>
        {atmos && what !== 'imp' ? <Atmos width={width} height={height} time={time} fill={fill} which={atmos} /> : null}
        {what === 'lotus' ? <Lotus R={R} hero={hero} fill={fill} /> : null}
        {what === 'imp' ? <Imperative width={width} height={height} R={R} fill={fill} time={time} atmos={atmos} parts={parts} /> : null}
      </Canvas>
    </View>
  );
}
