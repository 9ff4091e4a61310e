import { fieldsOf } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';

export type NetworkQuality = 'good' | 'fair' | 'poor';

const LOW_RATE_BPS = 150_000;
const LOW_RATE_PATIENCE_MS = 10_000;
const HIGH_LOSS_PERCENT = 20;

/** Judges a call's network by one statistics report after the other. */
export class NetworkWatch {
  private lostBefore = 0;
  private poorSince?: number;

  judge(report: unknown[], now = Date.now()): { quality: NetworkQuality; isTooPoorForVideo: boolean } {
    const { roundTrip, lost, rate } = readReport(report);
    const loss = Math.max(0, lost - this.lostBefore);
    this.lostBefore = lost;

    const isRateLow = rate > 0 && rate < LOW_RATE_BPS;
    const isLossHigh = (loss / (loss + 100)) * 100 > HIGH_LOSS_PERCENT;
    this.poorSince = isRateLow || isLossHigh ? (this.poorSince ?? now) : undefined;
    return {
      quality: roundTrip > 0.4 || loss > 12 ? 'poor' : roundTrip > 0.2 || loss > 4 ? 'fair' : 'good',
      isTooPoorForVideo: isLossHigh || (isRateLow && now - (this.poorSince ?? now) >= LOW_RATE_PATIENCE_MS),
    };
  }
}

/** Seconds, packets since the start, and bits per second. */
function readReport(report: unknown[]) {
  let [roundTrip, lost, rate] = [0, 0, 0];
  for (const entry of report.map(fieldsOf)) {
    if (entry.type === 'candidate-pair') {
      roundTrip = finiteNumber(entry.currentRoundTripTime) ?? roundTrip;
      rate = Math.max(rate, finiteNumber(entry.availableOutgoingBitrate) ?? 0);
    } else if (entry.type === 'inbound-rtp') {
      lost = finiteNumber(entry.packetsLost) ?? lost;
    } else if (entry.type === 'outbound-rtp' && entry.kind === 'video') {
      rate = Math.max(rate, finiteNumber(entry.bitsSentPerSecond) ?? finiteNumber(entry.bitrate) ?? 0);
    }
  }
  return { roundTrip, lost, rate };
}
