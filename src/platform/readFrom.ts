/*
 * Sends a focus event to the text; null is passed over.
 */
import { AccessibilityInfo } from 'react-native';
import type { ReadFrom } from './readFrom.types';

export const { readFrom }: ReadFrom = {
  readFrom: (text) => text && AccessibilityInfo.sendAccessibilityEvent(text, 'focus'),
};
