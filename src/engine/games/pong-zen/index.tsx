import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { T } from '@/kit/controls/T';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawWorld, freeArt, paintArt } from './art';
import { eveningOf } from './evenings';
import { ask, begin, HANDS, say } from './hands';
import { busyOn, type Place, placeOf } from './place';
import { stepWorld } from './sim';
import { answer, PONG_SOUNDS } from './sounds';
import { LONG } from './strokes';
import { DRAG, DRY, describe, FETCHES, FOLDED, hello, joinedLine, matchLine, meet, NET, result, SPLASH, tally } from './words';
import { FIRST, type Kept, newWorld, type PongEvent } from './world';

/** He goes on with a rally of yesterday if it was worth it. */
const WORTH = 4;
const isFolded = ({ day, rally, match, over }: Kept) => !over && !match && rally >= WORTH && day !== '' && day !== dayKey();

const PONG = {
  sounds: PONG_SOUNDS,
  first: FIRST,
  place: placeOf,
  busy: busyOn,
  paint: paintArt,
  free: freeArt,
  make: (kept: Kept, place: Place) => newWorld(kept, eveningOf(kept.evening), isFolded(kept), place),
  step: stepWorld,
  draw: drawWorld,
  hands: HANDS,
  rehearses: 1.2,
};

const ACTIONS = [
  { name: 'activate', label: 'Play the ball back' },
  { name: 'high', label: 'Play it high' },
  { name: 'match', label: 'Begin or end a match' },
];

/** A slow rally with a bear, on a terrace over a lake. Whoever misses a ball after a long one sees it again, as the moon. */
export default function ZenPong(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  /** The rally that has just ended, for the words after the last one. */
  const [last, setLast] = useState(0);
  const onEvent = (event: PongEvent) => {
    answer(event, tell);
    const { rally, longest, match, strokes, evening, strength, points } = newest.current;
    switch (event.what) {
      case 'tock':
      case 'edge':
        if (strokes === 1) keep({ day: dayKey() }, true);
        if (rally === LONG && !match) tell.complete();
        return setLine((now) => (now === DRAG ? undefined : now));
      case 'joins':
        return setLine(joinedLine(event.sight, rally));
      case 'yours':
        return setSays('The ball is on your bat.');
      case 'missed':
        setSays(event.rally ? `Missed, after ${event.rally}. The bear has a new ball.` : 'The bear has a new ball.');
        setLast(event.rally);
        keep({ day: dayKey() }, true);
        if (event.rally <= longest) return;
        keep({ longest: event.rally }, true);
        return tell.best({ score: event.rally });
      case 'net':
        return setLine(eveningOf(evening) === 'tall' ? NET : undefined);
      case 'splash':
        return setLine(SPLASH);
      case 'dry':
        return setLine(DRY);
      case 'fetches':
        return setLine(FETCHES);
      case 'match':
        return setLine(matchLine(event.on));
      case 'unfolds':
        keep({ day: dayKey() });
        setFolded(false);
        return setLine(undefined);
      case 'rises': {
        setLine(undefined);
        // A rally that nobody ended is the longest there can be.
        setLast((now) => Math.max(now, rally));
        if (rally > longest) {
          keep({ longest: rally }, true);
          tell.best({ score: rally });
        }
        if (match || Math.max(last, rally) < LONG) tell.complete();
        if (match) keep({ strength: points[0] > points[1] ? Math.min(2, strength + 1) : Math.max(0, strength - 1) }, true);
        return;
      }
      case 'stands':
        return setStands(true);
      case 'comes':
        return setLine(meet(eveningOf(evening), evening));
    }
  };
  const { kept, keep, newest, place, act, tell, stage, surface } = useToy(game, PONG, onEvent);
  const [stands, setStands] = useState(kept.over);
  const [folded, setFolded] = useState(() => isFolded(kept));
  const [first] = useState(kept.evening);

  const next = () => {
    const { evening, strength } = newest.current;
    keep({ evening: evening + 1, over: false, joined: 0, rally: 0, strokes: 0, match: false, points: [0, 0] });
    setStands(false);
    setLast(0);
    act(begin, eveningOf(evening + 1), strength);
  };
  const play = (name: string) => {
    if (stands) return;
    if (name === 'match') act(ask);
    else act(say, name === 'high' ? 'high' : 'back');
  };
  const count = tally(kept.match, kept.rally, kept.points);
  const [left, top] = [place.left + 22 * place.scale, (place.horizon + 12) * place.scale];
  return (
    <Stage {...stage} busy={stands ? undefined : stage.busy}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={describe(kept, folded)}
        accessibilityActions={stands ? [] : ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => play(nativeEvent.actionName)}
      />
      {!stands && !kept.over && stage.ready && count !== '' && (
        <View style={[styles.count, { left, top }]} aria-hidden>
          <T variant="title" color="#FFFFFF" maxFontSizeMultiplier={1.2}>
            {count}
          </T>
        </View>
      )}
      <Said>{says}</Said>
      {stands ? (
        <Onward say={result(kept, last)} label="Next evening" onPress={next} />
      ) : (
        <Line>{line ?? (folded ? FOLDED : kept.evening === first ? hello(kept, eveningOf(first)) : undefined)}</Line>
      )}
    </Stage>
  );
}

const styles = StyleSheet.create({ count: { position: 'absolute', opacity: 0.85, pointerEvents: 'none' } });
