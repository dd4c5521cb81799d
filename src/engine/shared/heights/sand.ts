import { FilterMode, MipmapMode, type SkShader, TileMode } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { loadImage } from '@/kit/canvas/paint';

/** What all sand is made of. Both repeat to all sides. */
export type Sand = { grains: SkShader; grooves: SkShader };

async function load(name: 'sand-grains' | 'sand-grooves', filter: FilterMode) {
  const image = await loadImage(artPictures[name]);
  const shader = image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, filter, MipmapMode.None);
  image.dispose(); // the shader keeps what it needs
  return shader;
}

export async function loadSand(): Promise<Sand> {
  // Grooves are finer than the ground that they are pressed into, and so need no smoothing: it takes three times as long.
  const [grains, grooves] = await Promise.all([load('sand-grains', FilterMode.Linear), load('sand-grooves', FilterMode.Nearest)]);
  return { grains, grooves };
}

export function freeSand({ grains, grooves }: Sand) {
  'worklet';
  grains.dispose();
  grooves.dispose();
}
