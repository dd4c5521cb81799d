import { Fill, Paint } from '@shopify/react-native-skia';
import { useState } from 'react';
import { grainPaint } from './grainPaint';

/** Film grain over what a canvas has drawn so far. */
export function Grain({ amount }: { amount?: number }) {
  const [paint] = useState(() => grainPaint(amount));
  return (
    <Fill>
      <Paint paint={paint} />
    </Fill>
  );
}
