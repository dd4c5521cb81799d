/**
 * A long Ogg Vorbis file as pieces that can be decoded one by one. Vorbis blocks overlap: each gives sound only together with the one
 * before. So a piece begins with the last block of the piece before it, and what the pieces give joins without a seam.
 */
export type Pieces = {
  /** Samples a second. */
  rate: number;
  /** Where each piece begins, and at last where the sound ends, in samples. */
  starts: number[];
  /** A piece as a file of its own. */
  file(index: number): ArrayBuffer;
};

/** A block and the sample up to which it and those before give sound. */
type Block = { packet: Uint8Array; end: number };

const PAGE_HEAD = 27;
const LAST_PAGE = 4;
/** A page counts its packets in parts of so many bytes, and has room for 255 parts. */
const PART = 255;

export function cutInPieces(ogg: Uint8Array, secs: number): Pieces {
  const { packets, length } = packetsOf(ogg);
  const [about, comments, setup, ...sound] = packets;
  const rate = new DataView(about.buffer, about.byteOffset).getUint32(12, true);
  const blocks = blocksOf(about, sound);
  const last = blocks.length - 1;

  const firsts = [0];
  blocks.forEach(({ end }, i) => {
    const begun = blocks[firsts[firsts.length - 1]].end;
    if (end - begun >= secs * rate && length - end >= (secs * rate) / 2) firsts.push(i);
  });
  const lasts = [...firsts.slice(1), last];
  return {
    rate,
    starts: [...firsts.map((i) => blocks[i].end), length],
    file(index) {
      const { end: start } = blocks[firsts[index]];
      const pages = [newPage([about], 0, 0, 2), newPage([comments, setup], 0, 1, 0)];
      let page: Uint8Array[] = [];
      let parts = 0;
      for (let i = firsts[index]; i <= lasts[index]; i++) {
        const { packet, end } = blocks[i];
        page.push(packet);
        parts += partsOf(packet);
        const over = i === lasts[index];
        // The first block gives no sound yet. On a page with the last one, browsers take it for sound to drop at the end.
        const full = i === firsts[index] || over || parts + partsOf(blocks[i + 1].packet) > PART;
        if (!full) continue;
        pages.push(newPage(page, Math.min(end, length) - start, pages.length, over ? LAST_PAGE : 0));
        page = [];
        parts = 0;
      }
      return join(pages).buffer as ArrayBuffer;
    },
  };
}

const partsOf = (packet: Uint8Array) => Math.floor(packet.length / PART) + 1;

/** The packets of a file with one stream, and how many samples it has. */
function packetsOf(ogg: Uint8Array) {
  const view = new DataView(ogg.buffer, ogg.byteOffset, ogg.length);
  const packets: Uint8Array[] = [];
  let parts: Uint8Array[] = [];
  let length = 0;
  for (let at = 0; at < ogg.length; ) {
    length = view.getUint32(at + 6, true);
    const count = ogg[at + 26];
    let data = at + PAGE_HEAD + count;
    for (let i = 0; i < count; i++) {
      const size = ogg[at + PAGE_HEAD + i];
      parts.push(ogg.subarray(data, data + size));
      data += size;
      if (size === PART) continue;
      packets.push(join(parts));
      parts = [];
    }
    at = data;
  }
  return { packets, length };
}

/** Blocks are short or long. Each gives sound up to its middle. */
function blocksOf(about: Uint8Array, packets: Uint8Array[]): Block[] {
  const sizes = [1 << (about[28] & 15), 1 << (about[28] >> 4)];
  let end = 0;
  let before = 0;
  return packets.map((packet) => {
    const size = sizes[(packet[0] >> 1) & 1]; // the encoder has two modes: 0 for short blocks, 1 for long ones
    if (before) end += (before + size) / 4;
    before = size;
    return { packet, end };
  });
}

function newPage(packets: Uint8Array[], end: number, number: number, flags: number) {
  const sizes = packets.flatMap(({ length }) => [...new Array(Math.floor(length / PART)).fill(PART), length % PART]);
  const page = join([new Uint8Array(PAGE_HEAD), Uint8Array.from(sizes), ...packets]);
  const view = new DataView(page.buffer);
  page.set([0x4f, 0x67, 0x67, 0x53, 0, flags]); // "OggS"
  view.setUint32(6, end, true);
  view.setUint32(14, 1, true);
  view.setUint32(18, number, true);
  page[26] = sizes.length;
  view.setUint32(22, checksum(page), true);
  return page;
}

const CHECKS = Uint32Array.from({ length: 256 }, (_, byte) => {
  let check = byte << 24;
  for (let bit = 0; bit < 8; bit++) check = check & 0x80000000 ? (check << 1) ^ 0x04c11db7 : check << 1;
  return check;
});

function checksum(bytes: Uint8Array) {
  let check = 0;
  for (let i = 0; i < bytes.length; i++) check = (check << 8) ^ CHECKS[((check >>> 24) ^ bytes[i]) & 255];
  return check >>> 0;
}

function join(parts: Uint8Array[]) {
  if (parts.length === 1) return parts[0];
  const all = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    all.set(part, at);
    at += part.length;
  }
  return all;
}
