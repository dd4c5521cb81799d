import { type TextureName, textureArt } from '@/kit/look/art';

type PaintedOnly = 'dirt' | 'grass' | 'gravel' | 'planks-weathered' | 'slate-tiles' | 'wall-brick';

/** In this workshop a picture of the app is the name of its file. Surfaces that the app has only in painted scenes stay out of its package. */
export const surfaceFiles = (name: TextureName | PaintedOnly) => {
  const { map, normal } = textureArt[name as TextureName] ?? {
    map: `${__dirname}/../textures/${name}.jpg`,
    normal: `${__dirname}/../textures/${name}-n.jpg`,
  };
  return [String(map), String(normal)];
};

export type SurfaceName = Parameters<typeof surfaceFiles>[0];
