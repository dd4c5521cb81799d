import type { Text } from 'react-native';

export type ReadFrom = {
  /** Moves the screen reader to a text, from where it reads on. */
  readFrom(text: Text | null): void;
};
