import { toDate } from '@/core/rules/time';

import type { Bytes } from './ieee11073';

/** The server's leave to start a kiosk sensor that has no screen of its own. */
export interface BleStartGrant {
  measurementToken?: string;
  expiresAt?: string | number | Date;
  bleStartCommandHex?: string;
}

/** The frame is the server's: nothing is added to it, and the token is not looked into. */
export function buildAuthenticatedBleStartCommand(grant: BleStartGrant): Uint8Array {
  const { measurementToken, expiresAt, bleStartCommandHex = '' } = grant;
  if (!measurementToken?.includes('.')) {
    throw new Error('AUTH_SESSION_REQUIRED: Screenless Kiosk BLE sensors require a logged-in Quenmara session token.');
  }
  if ((toDate(expiresAt)?.getTime() ?? Infinity) <= Date.now()) {
    throw new Error('MEASUREMENT_TOKEN_EXPIRED: BLE session token expired; request a fresh token while logged in.');
  }
  if (bleStartCommandHex.length < 6) {
    throw new Error('INVALID_BLE_COMMAND_FRAME: Missing authenticated BLE start command.');
  }
  return hexToBytes(bleStartCommandHex);
}

export function hexToBytes(hex: string): Uint8Array {
  const digits = hex.replace(/[^0-9a-f]/gi, '');
  const pairs = digits.match(/../g);
  if (!pairs || digits.length % 2) throw new Error('Invalid hex frame');
  return Uint8Array.from(pairs, (pair) => parseInt(pair, 16));
}

export const bytesToHex = (bytes: Bytes): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0').toUpperCase()).join('');
