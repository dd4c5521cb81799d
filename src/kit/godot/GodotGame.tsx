/*
 * Shows the engine's view and asks the engine to open a game in it once the play area is measured.
 * Until the shared status leaves "idle" and "loading", a stored picture of the game covers the
 * view.
 */
import { Image } from 'expo-image';
import { useContext, useEffect } from 'react';
import { type StyleProp, StyleSheet, useColorScheme, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { EngineView } from '@/platform/engine';
import { files } from '@/platform/files';
import { MiniAppContext, useArea, useGodotStatus } from '../frame/area';
import { fadeOut } from '../look/motion';
import { useSettings } from '../memory/settings';
import { inInbox } from './inbox';
import { openGame } from './open';

const NO_COLORS: readonly string[] = [];

/** The view in which the engine shows a game. */
export function GodotGame({ game, style }: { game: string; style?: StyleProp<ViewStyle> }) {
  const area = useArea();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const attempt = useGodotStatus((s) => s.attempt);
  const colors = useContext(MiniAppContext)?.colors ?? NO_COLORS;
  const dark = useDark();
  // The share of the window above the play area: a window of 800 with an area of 720 gives 0.1. It
  // is 0 while the area is unmeasured, which holds back the effect below.
  const top = area.height > 0 ? Math.max(0, window.height - area.height) / window.height : 0;
  const bottom = insets.bottom / window.height;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt opens the same game again
  useEffect(() => {
    // What `openGame` returns closes the game, and React runs it before the next opening and on
    // unmounting. `retry` raises `attempt`, so a retry takes the same path as a change of theme or
    // size. New colours alone open nothing.
    if (top > 0) return openGame({ game, top, bottom, dark, colors }); // until then the area is not measured
  }, [game, top, bottom, dark, attempt]);

  return (
    <View style={[StyleSheet.absoluteFill, style]}>
      <EngineView style={StyleSheet.absoluteFill} />
      <GodotSnap game={game} dark={dark} />
    </View>
  );
}

function useDark() {
  const themeMode = useSettings((s) => s.themeMode);
  const system = useColorScheme();
  return themeMode === 'dark' || (themeMode === 'system' && system === 'dark');
}

/** The engine's last picture of the game, until the game itself is there. */
function GodotSnap({ game, dark }: { game: string; dark: boolean }) {
  const opening = useGodotStatus((s) => s.state === 'idle' || s.state === 'loading');
  const reduceMotion = useSettings((s) => s.reduceMotion);
  // The dark theme has a picture of its own: "slime" gives `snap/slime-dark.jpg` there and
  // `snap/slime.jpg` otherwise.
  const picture = inInbox(`snap/${game}${dark ? '-dark' : ''}.jpg`);
  if (!opening || !files.exists(picture)) return null;
  return (
    <Animated.View exiting={reduceMotion ? undefined : fadeOut(200)} style={[StyleSheet.absoluteFill, { pointerEvents: 'none' }]}>
      <Image source={files.address(picture)} cachePolicy="none" contentFit="cover" style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}
