/** A screen of a stack, which tells when it has come or gone: `useNavigation<StackScreen>()`. */
export type StackScreen = {
  addListener(type: 'transitionEnd', listener: (event: { data: { closing: boolean } }) => void): () => void;
};

export type WhenCovered = {
  /** Calls back once a screen that has lost the focus can no longer be seen; returns the way to call it off. */
  whenCovered(screen: StackScreen, call: () => void): () => void;
};
