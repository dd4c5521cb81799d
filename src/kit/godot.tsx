import type { StyleProp, ViewStyle } from 'react-native';

/** Starts the game engine, once. */
export function bootGodot() {}
/** Books the results that the engine has left since the last call. */
export function drainInbox() {}
export const deviceTier = (): 'high' | 'low' => 'low';
export function resetGodotData() {}

/** The view in which the engine shows a game. */
export function GodotGame(_props: { game: string; style?: StyleProp<ViewStyle> }) {
  return null;
}
