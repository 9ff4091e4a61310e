import { NO_PROGRESS, progressAfter } from './conversation';
import { formatGapDomainLabel } from './gapLabels';

it.each([
  [{ completeness: 0.5 }, 50],
  [{ completeness: 1 }, 95],
  [{ completeness: 1.5 }, 2],
  [{ completeness: { percent: 99.6 } }, 95],
  [{}, 90],
  [{ completeness: 0.1, completed: true }, 100],
])('after 70%% and the reply %j shows %i%%', (reply, percent) => {
  expect(progressAfter({ ...NO_PROGRESS, percent: 70 }, reply).percent).toBe(percent);
});

it('stays complete, and keeps what a later reply does not speak of', () => {
  const historyGaps = [{ domain: 'HPI.ONSET' }, { domain: 'x', label: 'Own words' }, { label: 'No domain' }];
  const complete = progressAfter(NO_PROGRESS, { isComplete: true, currentDomain: 'allergies', historyGaps });
  expect(progressAfter(complete, { completeness: 0.4 })).toMatchObject({
    percent: 40,
    isCompleted: true,
    currentDomain: 'allergies',
    gaps: ['Symptom onset', 'Own words'],
  });
});

it('makes words of a key that it does not know', () => {
  expect(['hpi.painScore', ' '].map(formatGapDomainLabel)).toEqual(['hpi pain score', 'Clinical history']);
});
