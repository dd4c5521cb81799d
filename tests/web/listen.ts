import type { Page } from '@playwright/test';

/** How loud a short step was, and its middle on the audio clock, in seconds. */
export type Level = { at: number; level: number };

declare global {
  interface Window {
    heard(stepMs: number): Level[];
    /** When, on the audio clock, the latest loop begins anew. */
    seamAt?: number;
  }
}

/** Seconds before their end at which loops start, so that a test need not wait for the seam. */
const LEAD = 1;

/**
 * Puts analysers beside everything that the page will play. The last 2.7 s of sound can then be read at any time,
 * sample by sample, whatever the script was busy with.
 */
export async function listen(page: Page) {
  await page.addInitScript((lead) => {
    const WINDOW = 32768; // samples: the most that one analyser remembers
    let memory: AnalyserNode[] = [];
    const { connect } = AudioNode.prototype;
    const connectAny = connect as (this: AudioNode, to: unknown, ...rest: unknown[]) => AudioNode;

    /** Each hears what the next one heard a window earlier. */
    const remember = (context: BaseAudioContext) =>
      [3, 2, 1, 0].map((windows) => {
        const delayTime = (windows * WINDOW) / context.sampleRate;
        const delay = new DelayNode(context, { delayTime, maxDelayTime: 5 });
        const analyser = new AnalyserNode(context, { fftSize: WINDOW });
        connectAny.call(delay, analyser);
        return { delay, analyser };
      });

    let ears: ReturnType<typeof remember> = [];
    AudioNode.prototype.connect = function (this: AudioNode, to: unknown, ...rest: unknown[]) {
      if (to instanceof AudioDestinationNode) {
        if (ears.length === 0) ears = remember(this.context);
        memory = ears.map(({ analyser }) => analyser);
        for (const { delay } of ears) connectAny.call(this, delay);
      }
      return connectAny.call(this, to, ...rest);
    } as typeof connect;

    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (this: AudioBufferSourceNode, when = 0, offset?: number, duration?: number) {
      if (!this.loop || !this.buffer) return start.call(this, when, offset, duration);
      window.seamAt = when + lead;
      start.call(this, when, this.buffer.duration - lead);
    };

    window.heard = (stepMs) => {
      if (memory.length === 0) return [];
      const { sampleRate, currentTime } = memory[0].context;
      const samples = memory.flatMap((analyser) => {
        const part = new Float32Array(WINDOW);
        analyser.getFloatTimeDomainData(part);
        return [...part];
      });
      const size = Math.round((sampleRate * stepMs) / 1000);
      const steps = Math.floor(samples.length / size);
      return Array.from({ length: steps }, (_, i) => {
        const end = samples.length - (steps - 1 - i) * size;
        const power = samples.slice(end - size, end).reduce((sum, x) => sum + x * x, 0) / size;
        return { at: currentTime - (samples.length - end + size / 2) / sampleRate, level: Math.sqrt(power) };
      });
    };
  }, LEAD);
}

export const levels = (page: Page, stepMs = 20) => page.evaluate((ms) => window.heard(ms), stepMs);
