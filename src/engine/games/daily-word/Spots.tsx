/*
 * Lays unseen places over the drawn game, so that a screen reader can tell and play it. The round
 * gives the words: a labelled view lies over each row of the board, followed by a spot for each
 * key or, once the round is over, by one view with the poem. Positions come from the same places
 * the canvas draws by, and a spot only hands its key number on to onKey.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { middleOf } from '../../shared/cells/layout';
import { Spot } from '../../shared/stage/Spot';
import { describe, EMPTY, isOver, SAID, wordsOf } from './game';
import { ERASE, type Places, SEND } from './places';
import type { Play } from './play';
import { poemOf } from './poem';
import { knownOf, TRIES, TYPED } from './rules';

type SpotsProps = { now: Play; places: Places; onKey: (key: number) => void };

/**
 * Letter numbers with a as 0, in keyboard order: q comes first as 16, then w as 22. The number
 * also finds the key in places.keys.
 */
const KEYS = Array.from('qwertyuiopasdfghjklzxcvbnm', (letter) => letter.charCodeAt(0) - 97);

/** The board to be read row by row, then the keys, or the poem. */
export const Spots = memo(function Spots({ now: { round }, places, onKey }: SpotsProps) {
  const { answer, tries, row } = round;
  const known = knownOf(answer, tries);
  const { x, y, board, keys, keyHigh, leaf } = places;
  const nameOf = (key: number) => {
    if (key === SEND) return 'Send';
    if (key === ERASE) return 'Delete';
    const letter = String.fromCharCode(97 + key);
    // A letter that is not in known counts as TYPED. If SAID has no text for its kind, the name is
    // the bare letter.
    const said = SAID[known[letter] ?? TYPED];
    return letter.toUpperCase() + (said && `, ${said}`);
  };
  return (
    <>
      {Array.from({ length: TRIES }, (_, n) => {
        // Only the first row that is not sent can hold typed letters, and its spaces are spoken:
        // "st  e" becomes "s t gap gap e".
        const typed =
          n === tries.length && row !== EMPTY ? Array.from(row, (letter) => (letter === ' ' ? 'gap' : letter)).join(' ') : 'empty';
        const told = tries[n] ? `${tries[n]}. ${describe(answer, tries[n])}` : typed;
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a row is its place
            key={n}
            accessible
            role="img"
            accessibilityLabel={`Try ${n + 1}: ${told}`}
            style={[styles.still, { left: x, top: y + middleOf(board, n) - board.pitch / 2, width: board.width, height: board.pitch }]}
          />
        );
      })}
      {isOver(round) ? (
        <View
          accessible
          role="img"
          accessibilityLabel={`Your poem: ${poemOf(wordsOf(round))}`}
          style={[styles.still, { left: leaf.x, top: leaf.y, width: leaf.width, height: leaf.height }]}
        />
      ) : (
        [...KEYS, SEND, ERASE].map((key) => (
          <Spot
            key={key}
            label={nameOf(key)}
            x={keys[key].x}
            y={keys[key].y}
            width={keys[key].wide}
            height={keyHigh}
            onActivate={() => onKey(key)}
          />
        ))
      )}
    </>
  );
});

const styles = StyleSheet.create({ still: { position: 'absolute', pointerEvents: 'none' } });
