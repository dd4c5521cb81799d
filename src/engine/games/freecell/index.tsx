import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/kit/controls/Button';
import { Sheet } from '@/kit/controls/Sheet';
import { useArea } from '@/kit/frame/area';
import { space } from '@/kit/look/theme';
import { useSounds } from '@/kit/sound/sound';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { replay } from '../../shared/cards/patience';
import { canUndo, type Kept, newPlay, tableOf } from '../../shared/cards/play';
import { Table } from '../../shared/cards/Table';
import { Tools } from '../../shared/cards/Tools';
import { TOOLS } from '../../shared/cards/world';
import { useKept } from '../../shared/stage/kept';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { clothOf, paintPlaces } from './art';
import { dealAfter, dealOf } from './deals';
import { placesIn } from './places';
import { brought, COLUMN_RULE, FREECELL, gripsOf, hostsOf, isStuck, isWon, tapped, whyNot, whyNotThere } from './rules';
import { answer, FREECELL_SOUNDS } from './sounds';
import { useHint } from './useHint';
import { Village } from './Village';
import { describe, ending, mostWaiting, tellOf, tiredOf } from './words';

/** `day` is when it was last played. */
type Saved = Kept & { day: string };
const FIRST: Saved = { deal: -1, moves: [], day: '' };

/** Seconds from one card that goes home by itself to the next, and from one that is dealt. */
const PACE = 0.1;
const DEALING = 0.022;

/** For somebody's first moves, by how many they have made. */
const LESSONS = ['All cards go home, the aces first.\nTap one, and it finds its place.', ...Array<string>(4).fill(COLUMN_RULE)];
/** Who taps twice means one card: so many milliseconds later the one below it has not been meant. */
const TWICE_MS = 350;
const STUCK = 'No card has a place any more. Undo, or ask for a hint.';

/** On a new day the day's deal lies there, unless one is in the middle of another. */
function openDay(saved: Saved): Kept {
  const today = dayKey();
  const isBegun = () => {
    const past = replay(FREECELL, saved);
    return past.length > 1 && !isWon(past[past.length - 1]);
  };
  const goesOn = saved.deal >= 0 && (saved.day === today || isBegun());
  return goesOn ? saved : { deal: dealOf(today), moves: [], left: saved.left };
}

/** Eight columns that all lie open, and a red shelf where four may wait. Whoever waits for long falls asleep. */
export default function FreeCell(game: OpenGame) {
  const area = useArea();
  const { paused, complete, best, ...tell } = useGame(game);
  const [saved, keep] = useKept(game, FIRST);
  const [layout] = useState(() => placesIn(area, game.top, game.bottom)); // in a window of another size a game opens anew
  const [cloth] = useState(() => clothOf(layout));
  const [player] = useState(() => newPlay(FREECELL, openDay(saved), (kept) => keep({ ...kept, day: dayKey() })));
  useSounds(FREECELL_SOUNDS);

  const now = player.play();
  const piles = tableOf(now);
  const won = isWon(piles);
  const tired = useMemo(() => tiredOf(now.past), [now.past]);
  const grips = useMemo(() => gripsOf(piles), [piles]);
  const [says, setSays] = useState<string>();
  /** Whoever asks the same again gets the same answer again. */
  const [asked, setAsked] = useState(0);
  const stuck = useMemo(() => isStuck(piles), [piles]);
  const [choosing, setChoosing] = useState(false);
  const lastTap = useRef({ pile: -1, at: 0 });
  const { hint, askHint, endHint } = useHint(now.past);
  const ended = useEnded(won, 1000 * (now.steps.length * PACE + 0.8));

  const { dark } = game;
  const paint = useCallback((canvas: SkCanvas) => paintPlaces(canvas, layout, dark), [layout, dark]);

  /** A quick hand is ahead of the picture. */
  const current = () => tableOf(player.play.getState());
  const move = (wanted: ReturnType<typeof tapped>) => {
    if (!wanted || !player.move(wanted)) return false;
    setSays(undefined);
    const { past } = player.play.getState();
    if (isWon(past[past.length - 1])) {
      complete();
      best({ score: mostWaiting(past), lower: true });
    }
    return true;
  };
  const deal = (number: number) => {
    setChoosing(false);
    setSays(undefined);
    tell.play('shuffle', { volume: 0.5 });
    player.deal(number);
  };

  const undo = (count?: number) => {
    setSays(undefined);
    player.undo(count);
  };

  const explain = (why?: string) => {
    setSays(why);
    setAsked(asked + 1);
  };

  const ask = () => {
    setAsked(asked + 1);
    askHint();
  };

  const newcomer = saved.deal < 0 && !now.kept.left;
  const lesson = newcomer ? LESSONS[now.kept.moves.length] : undefined;
  const news = ended ? ending(now.past) : won ? undefined : (hint?.say ?? (stuck ? STUCK : (says ?? lesson)));
  const another = { icon: 'cards-outline', label: 'Another deal', onPress: () => deal(dealAfter(now.kept.deal)) };
  const tools = [
    { icon: 'undo', label: 'Undo', disabled: !canUndo(now), onPress: () => undo() },
    hint?.back
      ? { icon: 'undo-variant', label: 'Back to there', onPress: () => undo(hint.back) }
      : { icon: 'lightbulb-outline', label: 'Hint', onPress: ask },
    { icon: 'cards-outline', label: 'Deals', onPress: () => setChoosing(true) },
  ];
  const ink = dark ? '#DCE6DA' : '#F6FBF2';
  const today = dealOf(dayKey());
  return (
    <Table
      game={game}
      paused={paused}
      layout={layout}
      cloth={cloth}
      paint={paint}
      steps={now.steps}
      pace={piles === now.past[0] ? DEALING : PACE}
      grips={grips}
      tired={tired}
      marked={hint?.marked}
      hosts={(from, count) => hostsOf(current(), from, count)}
      onTap={(pile, index) => {
        if (lastTap.current.pile === pile && performance.now() - lastTap.current.at < TWICE_MS) return;
        if (move(tapped(current(), pile, index))) {
          lastTap.current = { pile, at: performance.now() };
          return true;
        }
        explain(whyNot(current(), pile, index));
        return false;
      }}
      onDrop={(from, to, count) => move([from, to, count])}
      onBring={(from, to) => move(brought(current(), from, to))}
      onEvent={(event) => {
        answer(event, tell);
        if (event.what === 'lift') endHint();
        const why = event.what === 'drop' && event.over.length && whyNotThere(current(), [event.from, event.over[0], event.count]);
        if (why) explain(why);
      }}
      describe={(pile) => describe(piles, pile)}
    >
      {ended && <Village layout={layout} dark={dark} />}
      <Line key={asked} game={{ ...game, bottom: game.bottom + TOOLS / area.height }}>
        {news}
      </Line>
      <Said>{tellOf(now)}</Said>
      <Tools ink={ink} bottom={layout.toolsBottom} tools={ended ? [another] : won ? [] : tools} />
      <Sheet visible={choosing} onClose={() => setChoosing(false)} title="Deal the cards">
        <View style={{ gap: space.sm }}>
          <Button label={another.label} onPress={another.onPress} />
          {now.kept.moves.length > 0 && <Button variant="secondary" label="This one from its start" onPress={() => deal(now.kept.deal)} />}
          {now.kept.deal !== today && <Button variant="secondary" label="Today’s deal" onPress={() => deal(today)} />}
        </View>
      </Sheet>
    </Table>
  );
}

/** Whether all is over and the last card lies still, so many milliseconds after the last move. */
function useEnded(won: boolean, after: number) {
  const [ended, setEnded] = useState(won);
  useEffect(() => {
    if (!won) return setEnded(false);
    const timer = setTimeout(() => setEnded(true), after);
    return () => clearTimeout(timer);
  }, [won, after]);
  return won && ended;
}
