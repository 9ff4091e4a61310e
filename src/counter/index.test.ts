import { CameraScanDebouncer, MobileRbacGuard, PackagingUnitConverter as Units, WirelessPairingUriParser } from '.';

test.each([
  ['the same code after the window', 0, 'A0 A599 A600', 'A0 A600'],
  ['another code after a short gap', 0, 'A0 B30 B50 A100', 'A0 B50 A100'],
  ['a code after the clock was set back', 0, 'A5000 A100 B200', 'A5000 A100 B200'],
  ['a held code only once it was out of view', 1000, 'A0 A500 A1000 A1900 A2900', 'A0 A2900'],
])('the debouncer accepts %s', (_, continuousHoldLockMs, seen, accepted) => {
  const debouncer = new CameraScanDebouncer({ continuousHoldLockMs, onScan: () => {} });
  const scans = seen
    .split(' ')
    .filter((scan) => debouncer.handleBarcodeScanned(scan.charAt(0), 'qr', Number(scan.slice(1))));
  expect(scans.join(' ')).toBe(accepted);
  expect(debouncer.handleBarcodeScanned('C', 'QR', 9000)).toBe(false);
});

test('a pairing link needs its scheme, session and facility', () => {
  const { parsePairingUri } = WirelessPairingUriParser;
  expect(parsePairingUri('quenmara-counter://pair?sessionId=a+1&sessionId=b&facilityId=f&token=')).toStrictEqual({
    sessionId: 'a 1',
    facilityId: 'f',
    token: '',
  });
  expect(() => parsePairingUri('https://pair?sessionId=a')).toThrow('Invalid pairing URI scheme');
  expect(() => parsePairingUri('quenmara-counter://pair?facilityId=f')).toThrow(
    'missing required parameter "sessionId"',
  );
});

test.each([
  ['super_admin', true, false, undefined],
  [' pharmacist ', false, false, 'FORBIDDEN_PHARMACIST_WITHDRAWAL'],
  ['receptionist', false, true, 'FORBIDDEN_CASHIER_WITHDRAWAL'],
  ['Pharmacist', false, true, 'FORBIDDEN_UNAUTHORIZED_WITHDRAWAL'],
])('"%s" sees costs: %s, is restricted: %s', (role, seesCosts, isRestricted, refusal) => {
  const figures = { todayRevenueNgn: 9, cashInDrawerNgn: 5, digitalSettlementNgn: 4, wholesaleCostNgn: 6 };
  const view = MobileRbacGuard.sanitizeMoneyTabViewModel(role, figures);
  expect(['wholesaleCostNgn' in view, view.roleRestricted]).toEqual([seesCosts, isRestricted]);
  const withdraw = expect(() => MobileRbacGuard.assertCanWithdraw(role));
  if (refusal) withdraw.toThrow(refusal);
  else withdraw.not.toThrow();
});

test('a card is worked out from its units where it has no price or cost of its own', () => {
  const packaging = {
    packSize: 30,
    cardSize: 10,
    pricing: { packPrice: 1400, unitPrice: 50 },
    costPricing: { unitCost: 20 },
  };
  expect(Units.convertToLooseBaseUnits('pack', 2, packaging)).toBe(60);
  expect(Units.calculateTierPrice('card', 3, packaging)).toBe(1500);
  expect([Units.calculateTierCost('card', 3, packaging), Units.calculateTierCost('pack', 3, packaging)]).toEqual([
    600,
    undefined,
  ]);
  expect(() => Units.convertToLooseBaseUnits('card', 1, { ...packaging, cardSize: 0 })).toThrow(
    'does not define cardSize',
  );
  expect(() => Units.calculateTierPrice('unit', -1, packaging)).toThrow('non-negative');
});
