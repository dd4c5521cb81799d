import type { SkColorFilter, SkVertices } from '@shopify/react-native-skia';
import type { Curl } from './bar';
import { shapeCurl, shapePiece } from './meshes';
import { paintSlab, type Slab, type SlabPainter } from './slab';
import { PIECES, type Soap } from './world';

/** What the drawing thread has made of the world as it stands. */
export type Skins = { slab?: Slab; pieces: (SkVertices | undefined)[]; curls: { curl: Curl; columns: number; mesh: SkVertices }[] };
export type SoapWorld = Soap & { skins: Skins };

export const newSkins = (): Skins => ({ pieces: Array(PIECES).fill(undefined), curls: [] });

export function freeSkins({ skins }: SoapWorld) {
  'worklet';
  for (const piece of skins.pieces) piece?.dispose();
  for (const { mesh } of skins.curls) mesh.dispose();
  skins.slab?.image.dispose();
  skins.slab = undefined;
  skins.pieces = skins.pieces.map(() => undefined);
  skins.curls = [];
}

/** Makes anew what has changed since the last frame, and frees what has gone. */
export function dress({ skins, heights, stale, bar, curls, curl }: SoapWorld, slabs: SlabPainter, dim?: SkColorFilter) {
  'worklet';
  if (skins.slab?.bar !== bar) {
    skins.slab?.image.dispose();
    skins.slab = paintSlab(slabs, bar);
    if (dim) skins.slab?.paint.setColorFilter(dim);
  }
  for (let piece = 0; piece < PIECES; piece++) {
    if (!stale[piece] && skins.pieces[piece]) continue;
    skins.pieces[piece]?.dispose();
    skins.pieces[piece] = shapePiece(heights, piece);
    stale[piece] = false;
  }
  // One that has left the knife is shaped once more, then never again.
  const columnsOf = (one: Curl) => (one === curl ? one.last : -1);
  const all = curl ? [...curls, curl] : curls;
  skins.curls = skins.curls.filter((skin) => {
    const fits = all.includes(skin.curl) && skin.columns === columnsOf(skin.curl);
    if (!fits) skin.mesh.dispose();
    return fits;
  });
  if (skins.curls.length === all.length) return;
  for (const one of all) {
    if (one.first === one.last || skins.curls.some((skin) => skin.curl === one)) continue;
    skins.curls.push({ curl: one, columns: columnsOf(one), mesh: shapeCurl(one, one === curl) });
  }
}
