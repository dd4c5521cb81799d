import { type ComponentType, useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { loadPond, type OpenGame, useOwnEngine } from '.';
import { reportStatus } from './inbox';

/** Where our engine draws the open game. */
export function OwnEngineView({ style }: { style?: StyleProp<ViewStyle> }) {
  const game = useOwnEngine((s) => s.game);
  const [Pond, setPond] = useState<ComponentType<OpenGame>>();

  useEffect(() => {
    if (!game) return;
    loadPond().then(
      (module) => setPond(() => module.Pond),
      () => reportStatus(game.inbox, 'error', game.name),
    );
  }, [game]);

  return <View style={style}>{game && Pond && <Pond key={game.visit} {...game} />}</View>;
}
