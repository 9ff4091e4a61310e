import { NetworkWatch } from './NetworkWatch';

const report = ({ trip = 0, lost = 0, kbps = 0 }) => [
  { type: 'candidate-pair', currentRoundTripTime: trip, availableOutgoingBitrate: kbps * 1000 },
  { type: 'inbound-rtp', packetsLost: lost },
];

test.each([
  [[{ trip: 0.3 }], 'fair', false],
  [[{ lost: 100 }, { lost: 125 }], 'poor', false],
  [[{ lost: 100 }, { lost: 126 }], 'poor', true],
  [[{ lost: 100 }, { lost: 100 }], 'good', false],
  [[{ kbps: 120 }, { kbps: 120 }], 'good', false],
  [[{ kbps: 120 }, { kbps: 120 }, { kbps: 120 }], 'good', true],
  [[{ kbps: 120 }, { kbps: 200 }, { kbps: 120 }], 'good', false],
])(
  'after %j, five seconds apart, the network is %s; too poor for video: %s',
  (readings, quality, isTooPoorForVideo) => {
    const watch = new NetworkWatch();
    const verdicts = readings.map((reading, place) => watch.judge(report(reading), place * 5000));
    expect(verdicts.at(-1)).toEqual({ quality, isTooPoorForVideo });
  },
);
