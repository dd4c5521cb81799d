import { Canvas, Fill, Shader, Skia, Circle, BlurMask, Group } from '@shopify/react-native-skia';
import { useDerivedValue, useFrameCallback, useSharedValue } from 'react-native-reanimated';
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
    {bodies[only] && <Body code={only} time={time} width={width} height={height} />}
    {only === 'tiny' && <Circle cx={5} cy={5} r={r} color="red" />}
    {only === 'atmos' && <Atmos width={width} height={height} L={L} time={time} fill={fill} world={VIZ[viz].world} />}
    {only === 'halo' && <Circle cx={206} cy={260} r={r} color="#F07A3A55"><BlurMask blur={41} style="normal" /></Circle>}
  </Canvas></View>;
}
