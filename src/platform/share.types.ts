import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Hands things to other apps. Nothing here ever throws: the answer is whether it worked, whatever the user then chose. */
export type Share = {
  /** A picture of a view that is on screen. */
  shareView(view: RefObject<View | null>, title: string): Promise<boolean>;
  /** A text as a file of that name and media type. */
  shareFile(file: { name: string; type: string; text: string }, title?: string): Promise<boolean>;
};
