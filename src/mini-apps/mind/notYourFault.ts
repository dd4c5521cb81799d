/** Stands beside the trap of blaming: for somebody who is beaten or controlled, to blame is no error of thinking. */
export const NOT_YOUR_FAULT = 'If someone frightens or hurts you, that is no thinking trap. It is not your fault.';
