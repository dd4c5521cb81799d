import { View } from 'react-native';
import { counted } from '@/kit/numbers/counted';
import { Spot } from '../../shared/stage/Spot';
import { GONE, isReady, type Kept } from './garden';
import { heartOf, type Places } from './places';
import { wayOf } from './sheet';

type SpotsProps = { kept: Kept; places: Places; onPetal: (n: number) => void; onHeart: () => void };

/** The flower and the bed as a list, for screen readers and keyboards. */
export function Spots({ kept, places, onPetal, onHeart }: SpotsProps) {
  const { letters, words, shut, wet, rule, bed, planted } = kept;
  const { head, reach, word } = places;
  const has = words.length ? `${counted(words.length, 'petal')}: ${words.join(', ')}` : 'no words yet';
  return (
    <>
      <View
        accessible
        role="img"
        accessibilityLabel={`${planted ? 'In the bed, a flower' : 'A flower'} with ${has}`}
        style={{
          position: 'absolute',
          left: 0,
          top: word.y - word.size,
          width: places.width,
          height: 2 * word.size,
          pointerEvents: 'none',
        }}
      />
      {!planted &&
        Array.from(letters, (letter, n) => {
          // Once it has faded, all that is left holds on.
          if (letter === GONE || (rule === 'fading' && isReady(kept))) return null;
          const state = shut.includes(n) ? 'closed' : wet.includes(n) ? 'wet' : '';
          const name = shut.includes(n) ? 'Petal' : letter.toUpperCase();
          const label = `${rule === 'fading' ? 'Pull off ' : ''}${[name, state].filter(Boolean).join(', ')}`;
          const [x, y] = [head.x + 0.62 * reach * Math.cos(wayOf(2 * n)), head.y + 0.62 * reach * Math.sin(wayOf(2 * n))];
          // biome-ignore lint/suspicious/noArrayIndexKey: a petal stays where it is
          return <Spot key={n} label={label} x={x} y={y} width={0.6 * reach} onActivate={() => onPetal(n)} />;
        })}
      {!planted && (
        <Spot
          label={isReady(kept) ? 'Pull the flower out, for the bed' : 'The heart: that is the word'}
          x={head.x}
          y={head.y}
          width={0.5 * reach}
          onActivate={onHeart}
        />
      )}
      {bed.map((flower, n) => {
        const { x, y } = heartOf(places, n);
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: each stands in its place
            key={n}
            accessible
            role="img"
            accessibilityLabel={`In the bed: ${flower.words.join(', ')}`}
            style={{ position: 'absolute', left: x - 20, top: y - 20, width: 40, height: 40, pointerEvents: 'none' }}
          />
        );
      })}
    </>
  );
}
