// A person on a chair, seen from the front, who moves like the user's mirror image: L and R are the screen's left and right.
// Trunk, legs and head are turned in space and then seen from a little above; arms move in the plane of the picture.

import { clamp, smoothstep } from '@/kit/numbers/random';

/** The neutral seat. Angles are in radians, arms from hanging down; all else are shares of the whole movement. */
export const REST = {
  /** Upper arms: above 0 to the side and up, below 0 across the body. */
  lUp: 0.26,
  rUp: 0.26,
  /** Forearms, from the line of the upper arm. */
  lLow: -0.52,
  rLow: -0.52,
  /** Shoulders: below 0 is lower. */
  shL: 0,
  shR: 0,
  /** From the foot on the floor to the leg straight out in front. */
  lLeg: 0,
  rLeg: 0,
  /** Head and trunk, to the screen's right. */
  tilt: 0,
  lean: 0,
  twist: 0,
  turn: 0,
  /** The chin goes down. */
  nod: 0,
  fold: 0,
  /** 1 is closed: whoever rests looks inwards. */
  eyes: 1,
  /** How far the shoulders and the hands circle. */
  scirc: 0,
  hcirc: 0,
};

export type Pose = typeof REST;

export const pose = (fields: Partial<Pose>): Pose => ({ ...REST, ...fields });

export const mirror = (p: Pose): Pose => ({
  ...p,
  lUp: p.rUp,
  rUp: p.lUp,
  lLow: p.rLow,
  rLow: p.lLow,
  shL: p.shR,
  shR: p.shL,
  lLeg: p.rLeg,
  rLeg: p.lLeg,
  tilt: -p.tilt,
  lean: -p.lean,
  twist: -p.twist,
  turn: -p.turn,
});

/** On the way from a pose to the swing between two others, `t` of the swing and `mix` of the way done. */
export function blend(from: Pose, a: Pose, b: Pose, t: number, mix: number): Pose {
  'worklet';
  const result = { ...from };
  for (const key in from) {
    const field = key as keyof Pose;
    const swing = a[field] + (b[field] - a[field]) * t;
    result[field] = from[field] * (1 - mix) + swing * mix;
  }
  return result;
}

export const SHORTEST_PERIOD = 0.5;

/** The way from one pose to the other and back, from 0 to 1 to 0 in each period. */
export function oscAt(clk: number, period: number) {
  'worklet';
  return 0.5 - 0.5 * Math.cos((2 * Math.PI * clk) / Math.max(SHORTEST_PERIOD, period));
}

export type Point = readonly [x: number, y: number];
type Side = -1 | 1;

const BODY = {
  trunk: { hipUp: 0.12, hipOut: 0.13, spine: 0.87, shoulderOut: 0.3, shoulderDrop: 0.08, backUp: 0.42, backBehind: 0.1 },
  head: { neck: 0.165, up: 0.352, radius: 0.176 },
  arm: { upper: 0.43, lower: 0.375, hand: 0.17 },
  leg: { kneeUp: 0.06, kneeOut: 0.24, thigh: 0.85, shin: 0.79, footOut: 0.215, foot: 0.2, toesOut: 0.04 },
};

/** How far a pose value of 1 moves the body. */
const MOVE = {
  trunk: { twist: 0.75, fold: 1.5, shoulder: 0.24, breath: 0.024 },
  /** Shoulders that roll go up to the ears, and hardly below their place. */
  rolling: { up: 0.1, raised: 0.05, out: 0.05 },
  head: { nodDown: 0.05, neckWithFold: 2.1, nearer: 0.1 },
  leg: { swing: 1.5, out: 0.19, kneeUp: 0.03, nearer: 0.55 },
  /** An arm that goes up takes its shoulder up and in. */
  raised: { up: 0.09, inward: 0.01 },
  /** A forearm laid across the chest brings its elbow forward and rises, and its hand holds on to what it finds. */
  across: { elbowForward: 0.26, rise: 0.46, holdOn: 0.6 },
  /** In a twist one arm goes back to the chair, the other reaches over. */
  twisted: { back: 0.46, over: 0.16 },
  /** Hands that circle are held towards us, fingers up. */
  circling: { radius: 0.1, flat: 0.6, forward: 0.3, up: 0.4 },
};

/** So far below the seat. */
export const FLOOR = 0.95;
export const CHAIR_BACK = { x: -0.5, y: -1.12, width: 1, height: 1.12 };

const EYE_LEVEL = 0.25; // we look a little from above: what is nearer stands lower

export type FigureGeometry = ReturnType<typeof figure>;

/**
 * The joints of a pose on a canvas: `s` is the length of one body unit there, and the middle of the seat is at (`ox`, `oy`).
 * `phase` is the angle on the circles of shoulders and hands; `breath` goes from 0 to 1 and back.
 */
export function figure(p: Pose, s: number, ox: number, oy: number, phase: number, breath: number) {
  'worklet';
  const seen = (x: number, up: number, front: number): Point => [ox + x * s, oy + (front * EYE_LEVEL - up) * s];
  const spine = BODY.trunk.spine + breath * MOVE.trunk.breath;

  /** A point of the trunk, given as it is while the person sits upright: beside, above and before the hips. */
  const trunk = (x: number, height: number, front = 0) => {
    const yaw = p.twist * MOVE.trunk.twist * clamp(height / BODY.trunk.spine, 0, 1);
    const bow = p.fold * MOVE.trunk.fold;
    const side = x * Math.cos(yaw) + front * Math.sin(yaw);
    const ahead = front * Math.cos(yaw) - x * Math.sin(yaw);
    const up = height * Math.cos(bow) - ahead * Math.sin(bow);
    return seen(
      side * Math.cos(p.lean) + up * Math.sin(p.lean),
      BODY.trunk.hipUp + up * Math.cos(p.lean) - side * Math.sin(p.lean),
      height * Math.sin(bow) + ahead * Math.cos(bow),
    );
  };

  const arm = (side: Side, up: number, low: number, lifted: number) => {
    const raised = smoothstep(1, 3, up);
    const out = BODY.trunk.shoulderOut - raised * MOVE.raised.inward;
    const height = spine - BODY.trunk.shoulderDrop + raised * MOVE.raised.up + lifted * MOVE.trunk.shoulder;
    const { rolling } = MOVE;
    const shoulder = trunk(
      side * (out + p.scirc * rolling.out * Math.cos(phase)),
      height + p.scirc * (rolling.raised + rolling.up * Math.sin(phase)),
    );

    const sway = (-side * p.lean * (1 - Math.cos(up))) / 2; // a raised arm leans with the trunk, a hanging one just hangs
    const go = ([x, y]: Point, angle: number, length: number): Point => [
      x + side * Math.sin(angle + sway) * length * s,
      y + Math.cos(angle + sway) * length * s,
    ];
    const across = (Math.max(0, -Math.sin(up + low)) * Math.max(0, -Math.sin(low))) ** 2;
    const reach = 1 - MOVE.twisted.back * Math.max(0, side * p.twist) + MOVE.twisted.over * Math.max(0, -side * p.twist);
    const elbow = go(shoulder, up, BODY.arm.upper * reach * (1 - MOVE.across.elbowForward * across));
    const angle = up + low - across * MOVE.across.rise;
    const wrist = go(elbow, angle, BODY.arm.lower * reach * (1 - MOVE.circling.forward * p.hcirc));
    const hand = go(wrist, angle - across * MOVE.across.holdOn - p.hcirc * MOVE.circling.up, BODY.arm.hand * Math.min(1, reach + 0.2));
    const round = p.hcirc * MOVE.circling.radius * s;
    const tip: Point = [hand[0] + side * round * Math.cos(phase), hand[1] - round * MOVE.circling.flat * Math.sin(phase)];
    return { shoulder, elbow, wrist, tip, shoulderCentre: trunk(side * out, height), handCentre: hand };
  };

  const leg = (side: Side, lift: number) => {
    const swing = lift * MOVE.leg.swing;
    const out = BODY.leg.footOut + lift * MOVE.leg.out;
    const up = BODY.leg.kneeUp - BODY.leg.shin * Math.cos(swing);
    const front = BODY.leg.thigh + BODY.leg.shin * Math.sin(swing);
    return {
      hip: seen(side * BODY.trunk.hipOut, BODY.trunk.hipUp, 0),
      knee: seen(side * BODY.leg.kneeOut, BODY.leg.kneeUp + lift * MOVE.leg.kneeUp, BODY.leg.thigh),
      foot: seen(side * out, up, front),
      toes: seen(side * (out + BODY.leg.toesOut), up + BODY.leg.foot * Math.sin(swing), front + BODY.leg.foot * Math.cos(swing)),
    };
  };

  const ang = p.tilt + p.lean;
  const neck = trunk(0, spine);
  const bow = p.fold * MOVE.head.neckWithFold;
  const above = (length: number): Point => [
    neck[0] + Math.sin(ang) * Math.cos(bow) * length * s,
    neck[1] + (Math.sin(bow) * EYE_LEVEL - Math.cos(ang) * Math.cos(bow)) * length * s,
  ];

  const armL = arm(-1, p.lUp, p.lLow, p.shL);
  const armR = arm(1, p.rUp, p.rLow, p.shR);
  const legL = leg(-1, p.lLeg);
  const legR = leg(1, p.rLeg);
  return {
    hipL: legL.hip,
    hipR: legR.hip,
    kL: legL.knee,
    kR: legR.knee,
    fL: legL.foot,
    fR: legR.foot,
    sL: armL.shoulder,
    sR: armR.shoulder,
    eL: armL.elbow,
    eR: armR.elbow,
    wL: armL.wrist,
    wR: armR.wrist,
    neck,
    neckTop: above(BODY.head.neck),
    head: above(BODY.head.up - p.nod * MOVE.head.nodDown),
    headR: BODY.head.radius * (1 + p.fold * MOVE.head.nearer) * s,
    footL: 1 + p.lLeg * MOVE.leg.nearer,
    footR: 1 + p.rLeg * MOVE.leg.nearer,
    ang,
    turn: p.turn,
    nod: p.nod,
    fold: p.fold,
    eyes: p.eyes,
    s,
    /** What the drawing wants to know beyond the joints. */
    pose: p,
    phase,
    toesL: legL.toes,
    toesR: legR.toes,
    tipL: armL.tip,
    tipR: armR.tip,
    /** What shoulders and hands circle around. */
    centres: [armL.shoulderCentre, armR.shoulderCentre, armL.handCentre, armR.handCentre] as const,
    back: trunk(0, BODY.trunk.backUp, -BODY.trunk.backBehind),
  };
}
