const SIGNS = ['+', '−', '×', '÷'];

/** What numbers make by a sign, the largest first where that matters. */
export function reckon(sign: string, numbers: readonly number[]) {
  'worklet';
  if (!numbers.length) return 0;
  let most = 0;
  let sum = 0;
  let product = 1;
  for (const number of numbers) {
    most = Math.max(most, number);
    sum += number;
    product *= number;
  }
  if (sign === '×') return product;
  if (sign === '−') return 2 * most - sum;
  if (sign === '÷') return (most * most) / product;
  return sum;
}

/** By which sign numbers make this; none if by no sign. Nobody takes away or divides more than two. */
export function signOf(numbers: readonly number[], target: number) {
  'worklet';
  for (const sign of SIGNS) {
    if (numbers.length > 2 && (sign === '−' || sign === '÷')) continue;
    if (reckon(sign, numbers) === target) return sign;
  }
}

/** Whether nothing can be said of a cage yet: one takes away from, and divides, only what is there. */
export function isOpen(sign: string, full: boolean) {
  'worklet';
  return sign === '?' || (!full && (sign === '−' || sign === '÷'));
}
