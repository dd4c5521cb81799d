import { Canvas, Fill, Shader, Skia, Circle, BlurMask, Group, Picture, Image } from '@shopify/react-native-skia';
import { useDerivedValue, useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { Gallery } from './GalleryB';
import { VIZ, Atmos } from '../index';
import * as scene from '../scene';
const flat = Skia.RuntimeEffect.Make(`uniform float time; half4 main(float2 xy){ return half4(half(fract(time)*0.1),0,0,0.1);}`);
export function Bench(props) {
  globalThis.keep = props.keep;
  if (!props.only) return <Gallery {...props} />;
  return <Only {...props} />;
}

const H = `float hash(float2 p) { float3 k = fract(p.xyx * 0.1031); k += dot(k, k.yzx + 33.33); return fract((k.x + k.y) * k.z); }
float noise(float2 p) { float2 c = floor(p); float2 f = p - c; f = f*f*(3.0-2.0*f); return mix(mix(hash(c),hash(c+float2(1,0)),f.x),mix(hash(c+float2(0,1)),hash(c+float2(1,1)),f.x),f.y); }
half hh(half2 p) { half3 k = fract(p.xyx * 0.1031); k += dot(k, k.yzx + 33.33); return fract((k.x + k.y) * k.z); }
`;
const HEAD = 'uniform float2 res; uniform float time;';
const bodies = {
  const: 'return half4(0.1);',
  glow: 'float d = distance(xy, float2(206,260))/200.0; float g = exp(-1.5*d*d)*0.3; return half4(g);',
  grain: 'float n = hash(xy)-0.5; return half4(abs(n)*0.1);',
  vig: 'float2 uv = xy/res; float v = smoothstep(0.3,1.05,length(float2(1.3*(uv.x-0.5),1.1*max(uv.y-0.3,0.0))))*0.5*smoothstep(0.0,0.18,uv.y); return half4(v);',
  noise1: 'return half4(noise(xy*0.01 + time)*0.1);',
  noise6: 'float s = 0.0; float2 p = xy*0.01+time; s += noise(p); s += noise(p*2.0); s+= noise(p*4.0); s += noise(p*1.5); s += noise(p*3.0); s+=noise(p*5.0); return half4(s*0.02);',
};

const TEX = scene.paintCloudsForBench?.();
const U = 'uniform shader cl; uniform float fill; uniform float2 c; uniform float glowR; uniform float4 glow; uniform float4 mist; uniform float4 vig; uniform float2 band; uniform float grain; ';
const ORIG = `
half4 main(float2 xy) {
  float2 uv = xy / res;
  float top = smoothstep(0.0, 0.1, uv.y);
  float d = distance(xy, c) / max(glowR, 1.0);
  float g = exp(-1.5 * d * d) * glow.a * (0.4 + 0.6 * fill) * top;
  float m = smoothstep(band.x - 0.15, band.x, uv.y) * (1.0 - smoothstep(band.y, band.y + 0.15, uv.y)) * mist.a * top;
  if (m > 0.0) {
    float2 q = float2(2.4 * res.x / res.y * uv.x + 0.016 * time, 3.2 * uv.y - 0.005 * time);
    m *= smoothstep(0.3, 0.72, fbm(q + float2(fbm(0.6 * q + 0.012 * time), 0.0)));
  }
  float2 away = float2(1.3 * (uv.x - 0.5), 1.1 * max(uv.y - 0.3, 0.0));
  float v = smoothstep(0.3, 1.05, length(away)) * vig.a * smoothstep(0.0, 0.18, uv.y);
  float light = clamp(g + m, 0.0, 1.0);
  float n = (hash(xy) - 0.5) * 2.0 * grain * smoothstep(0.0, 48.0, xy.y);
  float3 colour = glow.rgb * g + mist.rgb * m + vig.rgb * v * (1.0 - light) + max(n, 0.0);
  float alpha = clamp(light + v * (1.0 - light) + abs(n), 0.0, 1.0);
  return half4(half3(min(colour, alpha)), half(alpha));
}`;
const FAST = `
half4 main(float2 xy) {
  float2 uv = xy / res;
  float top = 1.0;
  float sides = vig.a;
  float rough = 2.0 * grain;
  if (uv.y < 0.18 || xy.y < 48.0) {
    top = smoothstep(0.0, 0.1, uv.y);
    sides *= smoothstep(0.0, 0.18, uv.y);
    rough *= smoothstep(0.0, 48.0, xy.y);
  }
  float3 colour = float3(0.0);
  float light = 0.0;
  float2 o = (xy - c) * (1.0 / glowR);
  float d2 = dot(o, o);
  if (d2 < 4.0) {
    light = exp(-1.5 * d2) * glow.a * (0.4 + 0.6 * fill) * top;
    colour = glow.rgb * light;
  }
  if (uv.y > band.x - 0.15 && uv.y < band.y + 0.15) {
    float2 q = float2(2.4 * res.x / res.y * uv.x + 0.016 * time, 3.2 * uv.y - 0.005 * time);
    float m = smoothstep(0.3, 0.72, fbm(q + float2(fbm(0.6 * q + 0.012 * time), 0.0))) * mist.a * top;
    if (uv.y < band.x || uv.y > band.y) m *= smoothstep(band.x - 0.15, band.x, uv.y) * (1.0 - smoothstep(band.y, band.y + 0.15, uv.y));
    light += m;
    colour += mist.rgb * m;
  }
  float2 away = float2(1.3 * (uv.x - 0.5), 1.1 * max(uv.y - 0.3, 0.0));
  float far = dot(away, away);
  if (far > 0.09) {
    float v = smoothstep(0.3, 1.05, sqrt(far)) * sides * (1.0 - min(light, 1.0));
    colour += vig.rgb * v;
    light += v;
  }
  float n = (hash(xy) - 0.5) * rough;
  float alpha = min(light + abs(n), 1.0);
  return half4(half3(min(colour + max(n, 0.0), alpha)), half(alpha));
}`;
const T = 'float fbm(float2 p) { return cl.eval((p + float2(0.0, 4.0)) * 32.0).r; }';
const HB = 'float fbm(float2 p) { float s = 0.5*noise(p); p = 2.03*p+float2(17.1,9.3); s += 0.25*noise(p); p = 2.03*p+float2(17.1,9.3); return s + 0.125*noise(p); }';
const FLAT = `
half4 main(float2 xy) {
  float2 uv = xy / res;
  float3 ramp = clamp(uv.yyy / float3(0.1, 0.18, 48.0 / res.y), 0.0, 1.0);
  ramp *= ramp * (3.0 - 2.0 * ramp);
  float2 o = (xy - c) / glowR;
  float g = exp(-1.5 * dot(o, o)) * glow.a * (0.4 + 0.6 * fill) * ramp.x;
  float2 q = float2(2.4 * res.x / res.y * uv.x + 0.016 * time, 3.2 * uv.y - 0.005 * time);
  float2 away = float2(1.3 * (uv.x - 0.5), 1.1 * max(uv.y - 0.3, 0.0));
  float4 s = clamp((float4(uv.y, uv.y, fbm(q + float2(fbm(0.6 * q + 0.012 * time), 0.0)), length(away)) - float4(band.x - 0.15, band.y, 0.3, 0.3)) / float4(0.15, 0.15, 0.42, 0.75), 0.0, 1.0);
  s *= s * (3.0 - 2.0 * s);
  float m = s.x * (1.0 - s.y) * s.z * mist.a * ramp.x;
  float light = min(g + m, 1.0);
  float v = s.w * vig.a * ramp.y * (1.0 - light);
  float n = (hash(xy) - 0.5) * 2.0 * grain * ramp.z;
  float3 colour = glow.rgb * g + mist.rgb * m + vig.rgb * v + max(n, 0.0);
  float alpha = min(light + v + abs(n), 1.0);
  return half4(half3(min(colour, alpha)), half(alpha));
}`;
const air = { flatTex: T + FLAT, flatHash: HB + FLAT, noifTex: T + ORIG.replace('if (m > 0.0)', ''), noGrain: T + FLAT.replace('hash(xy)', '0.6'), noTex: 'float fbm(float2 p) { return p.x * 0.1; }' + FLAT, origTex: T + ORIG, origHash: HB + ORIG, fastTex: T + FAST, fastHash: HB + FAST, nomistTex: (T + FAST).replace('uv.y > band.x - 0.15 &&', 'uv.y > 2.0 &&') };
const fx2 = {};
function Air({ code, time, width, height, fill }) {
  const fx = (fx2[code] ??= Skia.RuntimeEffect.Make(HEAD + U + H + air[code]));
  const [paint] = useState(() => Skia.Paint());
  const old = useState([])[0];
  const pic = useDerivedValue(() => {
    const sh = fx.makeShaderWithChildren([width, height, time.value, fill.value, width/2, 260, 250, 1,.54,.24,.34, .42,.26,.19,.14, .02,.01,0,.5, .05,.75, .035], [TEX]);
    paint.setShader(sh); sh.dispose();
    const r = Skia.PictureRecorder(); r.beginRecording(Skia.XYWHRect(0,0,width,height)).drawPaint(paint);
    const p = r.finishRecordingAsPicture(); r.dispose(); old.push(p); if (old.length > 3) old.shift().dispose(); return p;
  });
  return <Picture picture={pic} />;
}
let img; const IMG = () => (img ??= scene.paintStillB([0,0,400,400], (c) => { const p = Skia.Paint(); p.setColor(Skia.Color('white')); p.setAntiAlias(true); for (let i = 0; i < 40; i++) c.drawLine(i*20,0,400-i*20,400,p); c.drawCircle(200,200,150,p); }, 1).image);
const fxs = {};
function Body({ code, time, width, height }) {
  const fx = (fxs[code] ??= Skia.RuntimeEffect.Make(HEAD + H + 'half4 main(float2 xy){' + bodies[code] + '}'));
  const u = useDerivedValue(() => ({ res: [width, height], time: time.value }));
  return <Fill><Shader source={fx} uniforms={u} /></Fill>;
}
function Only({ only, viz = 'orb' }) {
  const { width, height } = useWindowDimensions();
  const time = useSharedValue(0), fill = useSharedValue(0);
  useFrameCallback((i) => { time.value += (i.timeSincePreviousFrame ?? 16) / 1000; fill.value = 0.5 - 0.5 * Math.cos(time.value * 0.6); });
  const u = useDerivedValue(() => ({ time: time.value }));
  const r = useDerivedValue(() => 150 * (0.4 + 0.52 * fill.value));
  const L = { R: 148, cyRun: 260, cyIntro: 200, scaleIntro: 0.8 };
  return <View style={{ width, height, backgroundColor: VIZ[viz].bg[1] }}><Canvas style={{ width, height }}>
    {only === 'flat' && <Fill><Shader source={flat} uniforms={u} /></Fill>}
    {air[only] && <Air code={only} time={time} fill={fill} width={width} height={height} />}
    {bodies[only] && <Body code={only} time={time} width={width} height={height} />}
    {only === 'mips' && [[1,0],[1,1],[1,2]].map(([f,m],i) => <Image key={i} image={IMG()} x={10+i*60} y={10} width={50} height={50} fit="fill" sampling={{filter:f,mipmap:m}} />)}
    {only === 'tiny' && <Circle cx={5} cy={5} r={r} color="red" />}
    {only === 'atmos' && <Atmos width={width} height={height} L={L} time={time} fill={fill} world={VIZ[viz].world} />}
    {only === 'halo' && <Circle cx={206} cy={260} r={r} color="#F07A3A55"><BlurMask blur={41} style="normal" /></Circle>}
  </Canvas></View>;
}
