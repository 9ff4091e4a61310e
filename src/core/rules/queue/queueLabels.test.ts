import { claimBlockedLabel } from './queueLabels';

test('a reason the app has no words for is still told', () => {
  expect(['already_claimed', 'queue_closed_today', '', undefined].map(claimBlockedLabel)).toEqual([
    ...['Claimed by another clinician', 'Not claimable (queue closed today)', null, null],
  ]);
});
