import { Suspense } from 'react';
import { onCanvas } from '@/kit/canvas/onCanvas';
import type { WavesProps } from './Waves';

const Waves = onCanvas(() => import('./Waves'));

/** The waves of a mix, as soon as they can be drawn. */
export const Visualizer = (props: WavesProps) => (
  <Suspense>
    <Waves {...props} />
  </Suspense>
);
