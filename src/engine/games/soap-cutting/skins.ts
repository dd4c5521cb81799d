import type { SkColorFilter, SkVertices } from '@shopify/react-native-skia';
import type { Curl } from './bar';
import { shapeCrumbs, shapeCurl, shapePiece, shapeRim, shapeSlit } from './meshes';
import { paintSlab, type Slab, type SlabPainter } from './slab';
import { PIECES, type Slit, type Soap } from './world';

/** What the drawing thread has made of the world as it stands. */
export type Skins = {
  slab?: Slab;
  /** Of the soap that the finest curl came from. */
  finest?: Slab;
  pieces: (SkVertices | undefined)[];
  rim?: SkVertices;
  /** `looks` changes with the height, depth and width that it was shaped for. */
  slits: { slit: Slit; looks: number; mesh: SkVertices }[];
  curls: { curl: Curl; columns: number; mesh: SkVertices }[];
  /** Those that lie there; `looks` changes with them. */
  crumbs?: { looks: number; mesh: SkVertices };
};
export type SoapWorld = Soap & { skins: Skins };

export const newSkins = (): Skins => ({ pieces: Array(PIECES).fill(undefined), slits: [], curls: [] });

export function freeSkins({ skins }: SoapWorld) {
  'worklet';
  for (const piece of skins.pieces) piece?.dispose();
  for (const { mesh } of [...skins.curls, ...skins.slits]) mesh.dispose();
  skins.rim?.dispose();
  skins.crumbs?.mesh.dispose();
  skins.slab?.image.dispose();
  skins.finest?.image.dispose();
  skins.slab = undefined;
  skins.finest = undefined;
  skins.pieces = skins.pieces.map(() => undefined);
  skins.rim = undefined;
  skins.crumbs = undefined;
  skins.slits = [];
  skins.curls = [];
}

function dressCrumbs({ skins, crumbs, bar }: SoapWorld, { tones }: SlabPainter) {
  'worklet';
  let looks = 0;
  for (const { y, restY } of crumbs) if (y <= restY) looks += restY;
  if (looks === (skins.crumbs?.looks ?? 0)) return;
  skins.crumbs?.mesh.dispose();
  const lying = crumbs.filter(({ y, restY }) => y <= restY);
  skins.crumbs = lying.length ? { looks, mesh: shapeCrumbs(lying, tones[bar % tones.length]) } : undefined;
}

function dressSlits({ skins, slits, heights }: SoapWorld) {
  'worklet';
  if (!slits.length && !skins.slits.length) return;
  const looksOf = ({ column, level, apart }: Slit) => {
    'worklet';
    return heights[column] + 1000 * level + 1e6 * apart;
  };
  skins.slits = skins.slits.filter(({ slit, looks, mesh }) => {
    const fits = slits.includes(slit) && looks === looksOf(slit);
    if (!fits) mesh.dispose();
    return fits;
  });
  for (const slit of slits) {
    if (slit.level > heights[slit.column] - 1 || skins.slits.some((skin) => skin.slit === slit)) continue;
    skins.slits.push({ slit, looks: looksOf(slit), mesh: shapeSlit(slit, heights[slit.column]) });
  }
}

/** Makes anew what has changed since the last frame, and frees what has gone. */
export function dress(soap: SoapWorld, slabs: SlabPainter, dim?: SkColorFilter) {
  'worklet';
  const { skins, heights, stale, bar, curls, curl, finest } = soap;
  if (finest && skins.finest?.bar !== finest.bar) {
    skins.finest?.image.dispose();
    skins.finest = paintSlab(slabs, finest.bar);
    if (dim) skins.finest?.paint.setColorFilter(dim);
  }
  if (skins.slab?.bar !== bar) {
    skins.slab?.image.dispose();
    skins.slab = paintSlab(slabs, bar);
    if (dim) skins.slab?.paint.setColorFilter(dim);
  }
  if (!skins.rim || stale.includes(true)) {
    skins.rim?.dispose();
    skins.rim = shapeRim(heights);
  }
  dressSlits(soap);
  dressCrumbs(soap, slabs);
  for (let piece = 0; piece < PIECES; piece++) {
    if (!stale[piece] && skins.pieces[piece]) continue;
    skins.pieces[piece]?.dispose();
    skins.pieces[piece] = shapePiece(heights, piece);
    stale[piece] = false;
  }
  // One that has left the knife is shaped once more, then never again.
  const columnsOf = (one: Curl) => (one === curl ? one.last : -1);
  const all = [...curls];
  if (curl) all.push(curl);
  if (finest) all.push(finest.curl);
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
