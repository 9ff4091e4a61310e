import { isSupportedSymbology } from '../constants';

export interface WirelessPairing {
  sessionId: string;
  facilityId: string;
  token?: string;
  desktopTill?: string;
}

export interface ScannedBarcodeEvent {
  sessionId: string;
  barcode: string;
  format: string;
  timestamp: string;
  facilityId: string;
}

const PAIRING_LINK = 'quenmara-counter://pair';

/** A phone as the wireless scanner of a desktop till. */
export class WirelessScannerBridge {
  static parsePairingUri(uri: unknown): WirelessPairing {
    if (typeof uri !== 'string' || !uri) throw new Error('Invalid pairing URI: URI must be a non-empty string');
    if (!uri.startsWith(PAIRING_LINK)) {
      throw new Error(`Invalid pairing URI scheme: expected ${PAIRING_LINK}, received ${uri}`);
    }
    if (!uri.includes('?')) throw new Error('Invalid pairing URI: missing query parameters');
    const query = new URLSearchParams(uri.slice(uri.indexOf('?') + 1));
    const required = (key: string) => {
      const value = query.get(key);
      if (!value) throw new Error(`Invalid pairing URI: missing required parameter "${key}"`);
      return value;
    };
    const pairing: WirelessPairing = { sessionId: required('sessionId'), facilityId: required('facilityId') };
    for (const key of ['token', 'desktopTill'] as const) {
      const value = query.get(key);
      if (value !== null) pairing[key] = value;
    }
    return pairing;
  }

  static createScannedEventPayload(pairing: WirelessPairing, barcode: string, format: string): ScannedBarcodeEvent {
    if (!isSupportedSymbology(format)) throw new Error(`Unsupported barcode symbology: ${format}`);
    const { sessionId, facilityId } = pairing;
    return { sessionId, barcode, format, timestamp: new Date().toISOString(), facilityId };
  }
}
