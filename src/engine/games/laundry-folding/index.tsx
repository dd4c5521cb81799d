import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useArea } from '@/kit/frame/area';
import { useAmbient, useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { placesIn } from './places';
import { answer, LAUNDRY_SOUNDS } from './sounds';
import { Table } from './Table';
import { wordsFor } from './words';
import { CAT, type LaundryEvent, NEW_LAUNDRY, type News, nextBasket, PURR } from './world';

/** A basket of washing: each piece is folded until it is small, the pile grows, and the grey cat sleeps on it. */
export default function LaundryFolding(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, NEW_LAUNDRY);
  const [now, setNow] = useState<News>({ kept: first, layers: 1, done: false, loose: false });
  /** The baskets that can be seen: the last one stays until the next is painted. */
  const [tables, setTables] = useState([first]);
  const [opened, setOpened] = useState(false);
  /** The cat has put on what had shrunk. */
  const [worn, setWorn] = useState(false);
  const [ready, setReady] = useState(false);
  const portrait = useRef<(canvas: SkCanvas) => void>(undefined);
  const [places] = useState(() => placesIn(area, game)); // in a window of another size a game opens anew
  const [purring, purr] = usePurr();
  useSounds(LAUNDRY_SOUNDS);
  useAmbient(game.host.sound && purring && !paused ? 'cat-purr' : undefined, 0.5);

  const onEvent = (event: LaundryEvent) => {
    answer(event, tell);
    if (event.what === 'open') setOpened(true);
    if (event.what === 'worn') setWorn(true);
    if (event.what === 'purr') purr(PURR);
    if (event.what === 'climb') complete();
    if (event.what === 'asleep') purr(CAT.sleeps - CAT.lies);
    if (event.what === 'carry') purr(0);
    if (event.what === 'gone') {
      const next = nextBasket(now.kept.basket);
      setWorn(false);
      keep(next);
      setNow({ kept: next, layers: 1, done: false, loose: false });
      setTables((shown) => [...shown, next]);
    }
    if (event.what !== 'changed') return;
    keep(event.kept);
    setNow(event);
  };
  const onReady = useCallback((basket: number, draw: (canvas: SkCanvas) => void) => {
    portrait.current = draw;
    setReady(true);
    setTables((shown) => shown.filter((table) => table.basket >= basket));
  }, []);

  return (
    <Stage game={game} ready={ready} portrait={(canvas) => portrait.current?.(canvas)}>
      {tables.map((table) => (
        <View key={table.basket} style={StyleSheet.absoluteFill}>
          <Table game={game} places={places} first={table} paused={paused} onEvent={onEvent} onReady={onReady} />
        </View>
      ))}
      <Line>{worn ? 'It fits somebody.' : wordsFor(now, opened)}</Line>
    </Stage>
  );
}

/** Whether the cat purrs, and how to let it purr for some seconds. */
function usePurr() {
  const [until, setUntil] = useState(0);
  useEffect(() => {
    if (!until) return;
    const timer = setTimeout(() => setUntil(0), until - Date.now());
    return () => clearTimeout(timer);
  }, [until]);
  const purr = useCallback((seconds: number) => setUntil(seconds && Date.now() + 1000 * seconds), []);
  return [until > 0, purr] as const;
}
