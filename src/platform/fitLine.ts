/*
 * Gives phones no ref, so a text's `ref` stays unset.
 */
import type { FitLine } from './fitLine.types';

export const fitLine: FitLine = undefined;
