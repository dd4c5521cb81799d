import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/**
 * The game engine. Besides these calls, app and engine meet only in the files of the inbox folder:
 * the app writes "host.json" and perhaps "reset"; the engine writes "status", whole lines at the end
 * of "best.jsonl" (it opens that file anew for each), and pictures of its games in "snap".
 */
export type GameEngine = {
  /** Once in a process, with the engine's command line. */
  start(args: string[]): void;
  /**
   * Shows a game in the engine's view, or closes the open one when the name is empty.
   * `top` and `bottom` are the shares of the window's height that the game must keep clear.
   */
  open(game: string, top?: number, bottom?: number, dark?: boolean, inbox?: string): void;
  background(paused: boolean): void;
};

export type EngineView = ComponentType<{ style?: StyleProp<ViewStyle> }>;

/** What "host.json" tells a game about the phone and its user. */
export type HostSettings = {
  sound: boolean;
  haptics: boolean;
  haptic_strength: 'gentle' | 'full';
  volume: number;
  reduce_motion: boolean;
  low_end: boolean;
  /** The colours of the game's catalog entry: subject, backdrop. */
  colors: readonly string[];
  /** Take a performance sample every so many seconds. */
  perf_every?: number;
};
