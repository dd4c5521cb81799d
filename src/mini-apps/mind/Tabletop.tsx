import { Fill, LinearGradient, RadialGradient, Rect, vec } from '@shopify/react-native-skia';
import { useArea, useTheme } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { Material, type MaterialProps, useMaterial } from '@/kit/canvas/material';
import type { TextureName } from '@/kit/look/art';

export type Surface = {
  material: TextureName;
  /** Until the pictures of the material have come. */
  fallback: string;
  /** The shade at the far edges. */
  edge: string;
  /** How much of the fallback colour lies over the material, from 0 to 1: a strong grain would shout louder than the words on it. */
  veil?: number;
} & Pick<MaterialProps, 'tint' | 'scale' | 'shine' | 'bumpiness'>;

/** Around a wooden table, from top to bottom. */
export const TABLE = { light: ['#D3BF9F', '#C6AF8C'], dark: ['#2C2018', '#1F1712'] };

export const ASH: Surface = {
  material: 'ash',
  scale: 0.5,
  shine: 0.12,
  tint: [1.02, 0.97, 0.9, 1],
  fallback: '#D6C3A4',
  edge: 'rgba(60,36,14,0.28)',
  veil: 0.5,
};
export const WALNUT: Surface = {
  ...ASH,
  material: 'walnut',
  tint: [0.62, 0.55, 0.5, 1],
  fallback: '#2E2219',
  edge: 'rgba(0,0,0,0.5)',
  veil: 0.25,
};

const CLEAR = 'rgba(0,0,0,0)';
const FADE = 56;

/** The table under cards and paper, with one lamp to the upper left. Lies behind everything in the play area. */
export function Tabletop({ light, dark }: { light: Surface; dark: Surface }) {
  const { mode } = useTheme();
  const { width, height } = useArea();
  const { material, edge, veil = 0, ...surface } = mode === 'dark' ? dark : light;
  const loaded = useMaterial(material);
  if (width <= 0 || height <= 0) return null;
  return (
    <Backdrop>
      <Material material={loaded} {...surface} />
      {veil > 0 && <Fill color={surface.fallback} opacity={veil} />}
      <Fill>
        <RadialGradient
          c={vec(0.35 * width, 0.3 * height)}
          r={0.9 * Math.max(width, height)}
          colors={['rgba(255,236,200,0.1)', CLEAR, edge]}
          positions={[0, 0.5, 1]}
        />
      </Fill>
      {/* The header has no table: it ends softly below it. */}
      <Rect x={0} y={0} width={width} height={FADE} blendMode="dstOut">
        <LinearGradient start={vec(0, 0)} end={vec(0, FADE)} colors={['#000', CLEAR]} />
      </Rect>
    </Backdrop>
  );
}
