import type { ComponentType } from 'react';

export type Question = {
  title: string;
  message?: string;
  /** What the button says that goes on. */
  yes: string;
  no?: string;
  /** Going on takes something away. */
  destructive?: boolean;
};

export type Dialogs = {
  /** Asks before something is done: true only if the user says so. */
  confirm(question: Question): Promise<boolean>;
  /** Tells something; resolved when the user has seen it. */
  alert(title: string, message?: string): Promise<void>;
  /** Where the dialogs appear. The root layout holds it. */
  DialogHost: ComponentType;
};
