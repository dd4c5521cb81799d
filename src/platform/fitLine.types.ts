import type { RefCallback } from 'react';
import type { Text } from 'react-native';

/** The ref of a text that shall shrink until it fits its line. Phones need none: they do it by themselves. */
export type FitLine = RefCallback<Text> | undefined;
