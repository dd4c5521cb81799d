import { Fill, Image, LinearGradient, RadialGradient, Rect, useImage, vec } from '@shopify/react-native-skia';
import { memo } from 'react';
import { artPictures } from '@/generated/pictures';
import { Material, useArea, useMaterial } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { placeSheet } from './sheet';

const CLEAR = 'rgba(0,0,0,0)';
const FADE = 56;

/** Dark slate under one lamp. The ashes lie below the paper, which burns away from them. */
export const Table = memo(function Table({ ashes }: { ashes: boolean }) {
  const area = useArea();
  const slate = useMaterial('slate');
  const ash = useImage(artPictures['burning-ash']);
  const { width, height } = area;
  if (width <= 0 || height <= 0) return null;
  const { x, y, w, h } = placeSheet(area, false);
  return (
    <Backdrop>
      <Material material={slate} scale={0.55} tint={[0.32, 0.29, 0.28, 1]} bumpiness={1.2} fallback="#1E1714" />
      <Fill>
        <RadialGradient
          c={vec(width / 2, 0.45 * height)}
          r={0.7 * Math.max(width, height)}
          colors={['rgba(255,220,180,0.07)', CLEAR, 'rgba(0,0,0,0.6)']}
          positions={[0, 0.5, 1]}
        />
      </Fill>
      {ashes && ash && <Image image={ash} x={x} y={y} width={w} height={h} fit="fill" />}
      {/* The header and the buttons have no table: it ends softly before them. */}
      {[
        { at: 0, from: FADE },
        { at: height - FADE, from: 0 },
      ].map(({ at, from }) => (
        <Rect key={at} x={0} y={at} width={width} height={FADE} blendMode="dstOut">
          <LinearGradient start={vec(0, at + FADE - from)} end={vec(0, at + from)} colors={['#000', CLEAR]} />
        </Rect>
      ))}
    </Backdrop>
  );
});
