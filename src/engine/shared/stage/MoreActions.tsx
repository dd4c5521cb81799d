import type { MoreActionsProps } from './MoreActions.types';

/** A phone's screen reader offers the actions of a view by itself. */
export const MoreActions = (_: MoreActionsProps) => null;
