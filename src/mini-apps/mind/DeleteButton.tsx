import { useState } from 'react';
import { Button, haptics } from '@/kit';
import { HURRIED_MS } from '@/kit/touch/gate';

export type DeleteButtonProps = {
  label: string;
  /** What it says once it has been pressed: the next press deletes. */
  sure: string;
  onDelete: () => void;
  size?: 'sm' | 'md';
  full?: boolean;
};

/**
 * Deletes at the second press, and not at the second tap of a hurried finger. Give it the record's id as its `key`, so that one press
 * on this record and one on the next delete neither.
 */
export function DeleteButton({ label, sure, onDelete, size, full }: DeleteButtonProps) {
  const [askedAt, setAskedAt] = useState<number>();
  const asked = askedAt !== undefined;
  const press = () => {
    if (!asked) {
      haptics.warning();
      setAskedAt(performance.now());
    } else if (performance.now() - askedAt > HURRIED_MS) {
      haptics.medium();
      onDelete();
    }
  };
  return (
    <Button
      icon="trash-can-outline"
      label={asked ? sure : label}
      variant={asked ? 'soft' : 'ghost'}
      size={size}
      full={full}
      haptic={false}
      onPress={press}
    />
  );
}
