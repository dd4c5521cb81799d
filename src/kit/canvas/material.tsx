import {
  Fill,
  FilterMode,
  Group,
  ImageShader,
  type ImageShaderProps,
  loadData,
  MipmapMode,
  rect,
  Shader,
  type SkImage,
  Skia,
  type SkPath,
} from '@shopify/react-native-skia';
import { useEffect, useMemo, useState } from 'react';
import { Platform } from 'react-native';
import { isSharedValue, type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { type Picture, type TextureName, textureArt } from '../look/art';

/** A colour texture under one lamp: what the normal map turns towards the light is bright, and polish adds a highlight. */
const LIT = Skia.RuntimeEffect.Make(`
uniform shader albedo;
uniform shader normals;
uniform float2 lightDir;
uniform float shine;
uniform float bumpiness;
uniform float4 tint;
uniform float exposure;

half4 main(float2 p) {
  float3 n = float3(normals.eval(p).rgb) * 2.0 - 1.0;
  n = normalize(float3(n.xy * bumpiness, n.z));
  float3 l = normalize(float3(lightDir, 0.85));
  float diffuse = saturate(dot(n, l));
  float3 h = normalize(l + float3(0.0, 0.0, 1.0));
  float highlight = pow(saturate(dot(n, h)), 6.0 + 84.0 * shine) * shine * 1.4;
  float3 lit = float3(albedo.eval(p).rgb) * tint.rgb * (0.45 + 0.75 * diffuse) * exposure + highlight;
  return half4(half3(saturate(lit) * tint.a), half(tint.a));
}`);

const TILE = rect(0, 0, 1024, 1024);

// In the browser the renderer takes any other choice for a cubic filter of its numbers, and blurs.
const SAMPLING = Platform.OS === 'web' ? { B: 0, C: 0.5 } : { filter: FilterMode.Linear, mipmap: MipmapMode.Linear };

export type LoadedMaterial = { name: TextureName; map: SkImage | null; normal: SkImage | null; ready: boolean };

/** Loads the pictures of a material. Until they are there, `Material` paints a flat colour. */
export function useMaterial(name: TextureName): LoadedMaterial {
  const map = usePicture(textureArt[name].map);
  const normal = usePicture(textureArt[name].normal);
  return useMemo(() => ({ name, map, normal, ready: !!map && !!normal }), [name, map, normal]);
}

function usePicture(source: Picture) {
  const [loaded, setLoaded] = useState<{ source: Picture; image: SkImage | null }>();
  useEffect(() => {
    let wanted = true;
    loadData(source, (data) => Skia.Image.MakeImageFromEncoded(data)).then(
      (image) => (wanted ? setLoaded({ source, image }) : image?.dispose()),
      () => {}, // the flat colour stays
    );
    return () => {
      wanted = false;
    };
  }, [source]);
  return loaded?.source === source ? loaded.image : null;
}

export type MaterialProps = {
  material: LoadedMaterial;
  /** Without it the material fills whatever the group around it leaves. */
  path?: SkPath;
  /** Of the texture's tile, 1024 wide. */
  scale?: number;
  /** 0 is matt, 1 polished. */
  shine?: number | SharedValue<number>;
  bumpiness?: number;
  /** Factors of red, green and blue, and how much the material covers. */
  tint?: readonly [number, number, number, number];
  /** Where the light comes from: x to the right, y down. */
  light?: readonly [number, number];
  exposure?: number;
  fallback?: string;
};

const WHITE = [1, 1, 1, 1] as const;
const UPPER_LEFT = [-0.5, -0.6] as const;

/** Paints a part of a canvas with stone, wood, cloth … */
export function Material({ material, path, fallback = '#888', ...surface }: MaterialProps) {
  const { map, normal } = material;
  const fill = map && normal ? <Lit map={map} normal={normal} {...surface} /> : <Fill color={fallback} />;
  return path ? <Group clip={path}>{fill}</Group> : fill;
}

type LitProps = Omit<MaterialProps, 'material' | 'path' | 'fallback'> & { map: SkImage; normal: SkImage };

function Lit({ map, normal, scale = 0.5, shine = 0, bumpiness = 1, tint = WHITE, light = UPPER_LEFT, exposure = 1 }: LitProps) {
  const uniforms = useDerivedValue(() => ({
    lightDir: light,
    shine: isSharedValue<number>(shine) ? shine.value : shine,
    bumpiness,
    tint,
    exposure,
  }));
  const tiled: Omit<ImageShaderProps, 'image'> = {
    tx: 'repeat',
    ty: 'repeat',
    fit: 'none',
    rect: TILE,
    transform: [{ scale }],
    sampling: SAMPLING,
  };
  if (!LIT) return null;
  return (
    <Fill>
      <Shader source={LIT} uniforms={uniforms}>
        <ImageShader image={map} {...tiled} />
        <ImageShader image={normal} {...tiled} />
      </Shader>
    </Fill>
  );
}
