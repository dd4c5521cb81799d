import { readFileSync } from 'node:fs';
import { FilterMode, MipmapMode, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { type Picture, type TextureName, textureArt } from '@/kit/look/art';
import { PAINTED } from '@/mini-apps/sleep/cozy-window/pictures';

/** Plaster and wood by the light of one lamp that stands close by: what is near is warm, what is far lies in the blue of the night. */
const BY_LAMP = compile(`
uniform shader albedo;
uniform shader normals;
uniform float3 lampAt;
uniform float lamp;
uniform float reach;
uniform float3 colour;
uniform float bumpiness;
uniform float shine;

half4 main(float2 p) {
  float3 n = float3(normals.eval(p).rgb) * 2.0 - 1.0;
  n = normalize(float3(n.xy * bumpiness, n.z));
  float3 to = lampAt - float3(p, 0.0);
  float far = length(to) / reach;
  float3 l = to / length(to);
  float near = 1.0 / (1.0 + far * far * 3.2);
  float facing = saturate(dot(n, l) * 0.75 + 0.25);
  float3 h = normalize(l + float3(0.0, 0.0, 1.0));
  float polish = pow(saturate(dot(n, h)), 30.0) * shine;
  float night = 0.8 + 0.2 * n.y;
  float3 light = float3(1.55, 1.04, 0.62) * facing * near * lamp + mix(float3(0.24, 0.25, 0.36), float3(0.23, 0.18, 0.175), lamp) * night;
  float3 lit = float3(albedo.eval(p).rgb) * colour * light + float3(1.0, 0.8, 0.55) * polish * near * lamp;
  return half4(half3(saturate(lit)), 1.0);
}`);

// In this workshop a picture of the app is the name of its file.
export function imageOf(picture: Picture) {
  const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(String(picture)))));
  if (!image) throw new Error(`${picture} cannot be read`);
  return image;
}

type Surface = {
  /** Of the texture's own size. */
  scale: number;
  /** Turns the grain of the wood across. */
  across?: boolean;
  colour: readonly [number, number, number];
  bumpiness?: number;
  shine?: number;
};

export function byLamp(texture: TextureName, lampOn: boolean, { scale, across, colour, bumpiness = 1, shine = 0 }: Surface) {
  const place = Skia.Matrix().scale(scale, scale);
  if (across) place.rotate(Math.PI / 2);
  const tiles = [textureArt[texture].map, textureArt[texture].normal].map((picture) =>
    imageOf(picture).makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear, place),
  );
  const lamp = [PAINTED.lampX, PAINTED.lampY + 6, 62, lampOn ? 1 : 0, 240];
  const paint = newPaint();
  paint.setShader(BY_LAMP.makeShaderWithChildren([...lamp, ...colour, bumpiness, shine], tiles));
  return paint;
}
