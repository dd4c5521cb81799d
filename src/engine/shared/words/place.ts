import { useContext } from 'react';
import type { ViewStyle } from 'react-native';
import { OnStage } from '../stage/Stage';

/** Two lines of words, with air around them. */
const WORDS_HIGH = 76;

/** Where words lie on the stage: below the hand's work, above it if there is more room, and above the system's bar if there is none. */
export function useWordsPlace(high = WORDS_HIGH) {
  const { stands, room, busy } = useContext(OnStage);
  const below = room && busy ? room.bottom - busy.bottom : high;
  const above = room && busy ? busy.top - room.top : 0;
  const atTop = below < high && above > below;
  const style: ViewStyle = atTop ? { top: room?.top } : { bottom: room && room.height - room.bottom };
  return { stands, style };
}
