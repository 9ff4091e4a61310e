export const SUPPORTED_BARCODE_SYMBOLOGIES = [
  'qr',
  'datamatrix',
  'code128',
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code39',
] as const;

export const COUNTER_NAV_TABS = ['counter', 'shelf', 'care-bridge', 'money'] as const;

export const isSupportedSymbology = (word: string): boolean =>
  SUPPORTED_BARCODE_SYMBOLOGIES.some((one) => one === word);
