import type { Page } from '@playwright/test';

declare global {
  interface Window {
    heard(): { rate: number; now: number; samples: number[] };
    /** When, on the audio clock, the latest loop begins anew. */
    seamAt?: number;
  }
}

/** Seconds before their end at which loops start, so that a test need not wait for the seam. */
const LEAD = 1;

/**
 * Puts an analyser beside everything that the page will play. The last 0.7 s of sound can then be read at any time,
 * sample by sample, whatever the script was busy with.
 */
export async function listen(page: Page) {
  await page.addInitScript((lead) => {
    const SAMPLES = 32768;
    let analyser: AnalyserNode | undefined;
    const { connect } = AudioNode.prototype;
    const connectAny = connect as (this: AudioNode, to: unknown, ...rest: unknown[]) => AudioNode;
    AudioNode.prototype.connect = function (this: AudioNode, to: unknown, ...rest: unknown[]) {
      if (to instanceof AudioDestinationNode) {
        analyser ??= new AnalyserNode(this.context, { fftSize: SAMPLES });
        connectAny.call(this, analyser);
      }
      return connectAny.call(this, to, ...rest);
    } as typeof connect;

    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (this: AudioBufferSourceNode, when = 0, offset?: number, duration?: number) {
      if (!this.loop || !this.buffer) return start.call(this, when, offset, duration);
      window.seamAt = when + lead;
      start.call(this, when, this.buffer.duration - lead);
    };

    window.heard = () => {
      const samples = new Float32Array(SAMPLES);
      analyser?.getFloatTimeDomainData(samples);
      return { rate: analyser?.context.sampleRate ?? 0, now: analyser?.context.currentTime ?? 0, samples: [...samples] };
    };
  }, LEAD);
}

/** How loud the last 0.7 s were: the level in each short step, with its time on the audio clock. */
export async function levels(page: Page, stepMs = 10) {
  const { rate, now, samples } = await page.evaluate(() => window.heard());
  const size = Math.round((rate * stepMs) / 1000);
  const steps = Math.floor(samples.length / size);
  const first = samples.length - steps * size;
  return Array.from({ length: steps }, (_, i) => {
    const part = samples.slice(first + i * size, first + (i + 1) * size);
    return { at: now - (steps - i - 0.5) * (stepMs / 1000), level: Math.sqrt(part.reduce((sum, x) => sum + x * x, 0) / size) };
  });
}
