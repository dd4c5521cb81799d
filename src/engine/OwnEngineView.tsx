/*
 * Loads the component of the open game and draws it in the window. The id is kept beside the
 * component, so after a change of game the old component never gets the new game's props.
 */
import { type ComponentType, useEffect, useMemo, useState } from 'react';
import { type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { AreaContext } from '@/kit/frame/area';
import { loadGame } from './games';
import { reportStatus } from './inbox';
import { type OpenGame, useOwnEngine } from './open';

/** Where our engine draws the open game. A game has the whole window, under the app's buttons. */
export function OwnEngineView({ style }: { style?: StyleProp<ViewStyle> }) {
  const game = useOwnEngine((s) => s.game);
  const [loaded, setLoaded] = useState<{ id: string; Game: ComponentType<OpenGame> }>();
  const { width, height } = useWindowDimensions();
  // The same object is kept while the size stays, so readers of the context are not rendered again
  // for nothing.
  const area = useMemo(() => ({ width, height }), [width, height]);

  useEffect(() => {
    if (!game) return;
    loadGame(game.id).then(
      ({ default: Game }) => setLoaded({ id: game.id, Game }),
      () => reportStatus(game.inbox, 'error', game.name),
    );
  }, [game]);

  return (
    <View style={style}>
      {game && loaded?.id === game.id && (
        <AreaContext.Provider value={area}>
          <loaded.Game key={game.visit} {...game} />
        </AreaContext.Provider>
      )}
    </View>
  );
}
