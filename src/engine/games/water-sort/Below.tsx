import { memo, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useShallow } from 'zustand/react/shallow';
import { Button } from '@/kit/controls/Button';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { isSorted } from '../../shared/stacks/stacks';
import { Hint, Offers, Row } from '../../shared/words/Below';
import { Tool } from '../../shared/words/Tool';
import { readShelf } from './game';
import { SIZES, type Size } from './levels';
import { TOOLS } from './places';
import { canGoBack, isStuck, type Play, type Player } from './play';
import { ROOM } from './waters';

type BelowProps = { game: Player; ink: string; top: number /** Whether the flowers stand. */; bloomed: boolean };

/** Below the glasses: what one can do, or what a hint says. */
export const Below = memo(function Below({ game, ink, top, bloomed }: BelowProps) {
  const [choosing, setChoosing] = useState(false);
  // Most taps change none of it.
  const { hint, sorted, first, lifted, back, stuck } = game.play(useShallow(seen));
  return (
    <Row top={top} height={TOOLS}>
      {hint ? (
        <Hint say={hint.say} ink={ink} label={hint.pour ? 'Pour' : 'Go back'} onPress={game.follow} />
      ) : sorted ? (
        bloomed && (
          <Animated.View entering={fadeIn(600)}>
            <Button label="More glasses" onPress={game.next} />
          </Animated.View>
        )
      ) : first ? (
        <T variant="label" center color={ink} style={styles.say}>
          {lifted ? 'Now tap a glass with the same colour on top, or an empty one.' : 'Tap a glass to lift it.'}
        </T>
      ) : (
        <>
          <Tool icon="undo" label="Undo" ink={ink} disabled={!back} onPress={game.undo} />
          {stuck ? (
            <T variant="label" color={ink} accessibilityLiveRegion="polite" style={styles.say}>
              Nothing fits any more. Take some back.
            </T>
          ) : (
            <>
              <Tool icon="lightbulb-outline" label="Hint" ink={ink} onPress={game.hint} />
              <Tool icon="test-tube" label="Glasses" ink={ink} onPress={() => setChoosing(true)} />
            </>
          )}
        </>
      )}
      <Offers
        title="Other glasses"
        visible={choosing}
        onClose={() => setChoosing(false)}
        kinds={SIZES}
        words={WORDS}
        stateOf={(size) => stateOf(game.play.getState(), size)}
        onChoose={game.turnTo}
      />
    </Row>
  );
});

function seen(now: Play) {
  const { hint, glasses, shelf, saved, chosen } = now;
  const first = shelf.n === 0 && !shelf.pours.length && saved.size === 'few';
  return { hint, sorted: isSorted(glasses, ROOM), first, lifted: first && chosen >= 0, back: canGoBack(now), stuck: isStuck(now) };
}

const WORDS: Record<Size, { name: string; about: string }> = {
  few: { name: 'A few', about: 'Four to six colours.' },
  some: { name: 'Some more', about: 'Seven to nine colours.' },
  many: { name: 'A whole wall', about: 'Ten to twelve colours.' },
};

function stateOf({ saved }: Play, size: Size) {
  if (size === saved.size) return 'New ones';
  return readShelf(saved.shelves[size])?.pours.length ? 'Go on' : '';
}

const styles = StyleSheet.create({ say: { flex: 1 } });
