import { isSupportedSymbology } from '../constants';

export interface ScanDebouncerOptions {
  /** The shortest time between two acceptances of one code. */
  throttleWindowMs?: number;
  /** Above 0, a code held in view counts once: it must have been out of view so long to count again. */
  continuousHoldLockMs?: number;
  onHapticFeedback?: () => void;
  onScan: (code: string, symbology: string) => void;
}

/** Turns a camera's stream of detections into single scans. */
export class BarcodeScannerDebouncer {
  private last?: { code: string; acceptedAt: number; seenAt: number };

  constructor(private readonly options: ScanDebouncerOptions) {}

  /** Whether the scan was accepted, and so passed on. */
  handleBarcodeScanned(code: string, symbology: string, now = Date.now()): boolean {
    if (!isSupportedSymbology(symbology) || this.isTooSoon(code, now)) return false;
    this.last = { code, acceptedAt: now, seenAt: now };
    this.options.onHapticFeedback?.();
    this.options.onScan(code, symbology);
    return true;
  }

  reset(): void {
    this.last = undefined;
  }

  private isTooSoon(code: string, now: number): boolean {
    const { last } = this;
    const { throttleWindowMs = 600, continuousHoldLockMs: holdLock = 0 } = this.options;
    // A clock that was set back would shut the scanner until it has caught up.
    if (!last || now < last.acceptedAt) return false;
    if (code !== last.code) return now - last.acceptedAt < (holdLock > 0 ? 80 : 50);
    const isHeld = holdLock > 0 && now - last.seenAt < holdLock;
    last.seenAt = now;
    return isHeld || now - last.acceptedAt < throttleWindowMs;
  }
}
