/**
 * Lets a shake be set off by a call, which queues each registered answer for the script thread.
 */
const phone = globalThis.__phone;
const waiting = new Set();
phone.shake = () => {
  for (const answer of waiting) phone.toScript.push(() => answer());
};
module.exports = {
  __esModule: true,
  onShake(answer) {
    waiting.add(answer);
    return () => waiting.delete(answer);
  },
};
