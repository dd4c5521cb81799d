import { View } from 'react-native';
import { counted } from '@/kit/numbers/counted';
import { clamp } from '@/kit/numbers/random';
import { Spot } from '../../shared/stage/Spot';
import { type Places, placeConnect } from './places';
import { lettersFor } from './rings';
import { patternOf } from './words';
import { cellsOf, hasEnded, homeOf, type Kept } from './world';

type SpotsProps = {
  kept: Kept;
  places: Places;
  onLetter: (n: number) => void;
  onSpell: () => void;
  onDog: () => void;
  onPull: (letter: string) => void;
};

/** The ring and the crossword as a list, for screen readers and keyboards. */
export function Spots({ kept, places, onLetter, onSpell, onDog, onPull }: SpotsProps) {
  const { letters, words, found, before, rule } = kept;
  const now = placeConnect(places, letters.length);
  const { disc, ring, button, view } = now;
  const home = homeOf(words.length ? words : before.slice(-8), kept.dog, now);
  const there = new Set([...before, ...found.map((n) => words[n])].flatMap(cellsOf).map(({ x, y }) => `${x} ${y}`));
  const open = words.filter((_, n) => !found.includes(n));
  const patterns = open.map((word) => patternOf(word, (x, y) => there.has(`${x} ${y}`)));
  const ended = hasEnded(kept);
  const says = ended
    ? `The whole crossword: ${counted(before.length + words.length, 'word')}`
    : !words.length
      ? 'One button is blank. Press a letter into it'
      : `${counted(open.length, 'word')} to find: ${patterns.join(', ')}`;
  const blank = rule === 'blank' && !found.length ? lettersFor(kept) : [];
  return (
    <>
      <View
        accessible
        role="img"
        accessibilityLabel={says}
        style={{ position: 'absolute', left: 0, top: places.top, width: places.width, height: 2 * view.high, pointerEvents: 'none' }}
      />
      {blank.map((letter, n) => (
        <Spot
          key={letter}
          label={`Press ${letter.toUpperCase()} into the blank button`}
          x={24 + (n % 8) * 44}
          y={places.top + 40 + 48 * Math.floor(n / 8)}
          width={40}
          onActivate={() => onPull(letter)}
        />
      ))}
      {!ended && (
        <Spot
          label="The dog, asleep. Stroke him"
          x={clamp(view.x + (kept.dog[0] - home.x) * home.cell, 24, places.width - 24)}
          y={clamp(view.y + (kept.dog[1] - home.y) * home.cell, places.top + 24, view.y + view.high - 24)}
          width={48}
          onActivate={onDog}
        />
      )}
      {!ended &&
        Array.from(letters, (letter, n) => {
          const way = -Math.PI / 2 + (2 * Math.PI * n) / letters.length;
          const [x, y] = [disc.x + ring * Math.cos(way), disc.y + ring * Math.sin(way)];
          const label = letter === '?' ? 'Blank button' : letter.toUpperCase();
          // The same letter can be there twice.
          return (
            <Spot
              key={`${letter}${letters.indexOf(letter) === n ? '' : n}`}
              label={label}
              x={x}
              y={y}
              width={2 * button}
              onActivate={() => onLetter(n)}
            />
          );
        })}
      {!ended && <Spot label="Let go: that is the word" x={disc.x} y={disc.y} width={0.8 * ring} onActivate={onSpell} />}
    </>
  );
}
