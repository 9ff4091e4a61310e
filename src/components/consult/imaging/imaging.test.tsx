import { screen } from '@testing-library/react-native';

import * as inAppBrowser from '@/platform/inAppBrowser';

import { openScreen, type } from '../../../../dev/test/app';
import { bodiesOf, redraw, said, showSheet, tap } from '../../../../dev/test/sheet';
import { RadiologyOrderSheet } from './RadiologyOrderSheet';
import { readRadiologyResult } from './radiologyResult';
import { RadiologyResultReviewSheet } from './RadiologyResultReviewSheet';

const ORDER = 'POST /radiology/:id/orders';
const host = { visible: true, consultationId: 'con-6', patientId: 'pat-15', onClose: jest.fn() };

test("an order at the consultation's own centre is created at once, never with a kidney value that can't be read", async () => {
  const server = await showSheet(
    <RadiologyOrderSheet {...host} facilityId="fac-6" doctorName="Ada" onStageForHandoff={jest.fn()} />,
  );
  await tap(/^Chest X-Ray/);
  type('Custom Study Name', 'Left wrist');
  type('Clinical Indication / Rule Out', 'Fall');
  await tap('Contrast media required', 'switch');
  type('eGFR (mL/min)', '-1');
  await tap('Submit Radiology Order');
  expect(said()).toBe('eGFR must be a valid non-negative number');
  type('eGFR (mL/min)', '0');
  await tap('Submit Radiology Order');
  expect(bodiesOf(server, ORDER)).toMatchObject([
    {
      studies: [
        { studyId: 'study-1', price: 8000 },
        { name: 'Left wrist', modality: 'X-Ray' },
      ],
      clinicalSafety: { egfr: 0 },
      referringDoctor: { name: 'Ada' },
    },
  ]);
});

test('an order for another centre is staged, and nothing is sent; a look at one leaves no trace', async () => {
  const stage = jest.fn();
  const sheet = (visible: boolean) => (
    <RadiologyOrderSheet {...host} visible={visible} facilityId="fac-1" onStageForHandoff={stage} />
  );
  const server = await showSheet(sheet(true));
  await tap('Harmattan Imaging');
  await tap('Cancel');
  await redraw(sheet(false));
  await redraw(sheet(true));
  screen.getByRole('button', { name: 'Submit Radiology Order' });
  await tap('Harmattan Imaging');
  await tap(/^Chest X-Ray/);
  type('Clinical Indication / Rule Out', 'Cough');
  await tap('Stage Radiology Referral for Handoff');
  expect(stage.mock.calls).toMatchObject([[{ centerId: 'fac-6', centerName: 'Harmattan Imaging', studies: [{}] }]]);
  expect(server.requests(ORDER)).toEqual([]);
});

test('a report keeps its own images when their links cannot be renewed, and only a safe one opens', async () => {
  const open = jest.spyOn(inAppBrowser, 'openInAppBrowser').mockResolvedValue(true);
  const images = [
    { url: 'javascript:alert(1)', caption: 'PA view' },
    { signedUrl: 'https://files.example/2?sig=x', url: 'https://files.example/2' },
  ];
  const result = readRadiologyResult({ id: 'lost', images });
  const server = await showSheet(<RadiologyResultReviewSheet {...host} result={result} isDone />);
  await tap(/PA view/);
  expect(said()).toBe('Blocked unsafe or missing image URL');
  await tap(/Image 2/);
  expect(open.mock.calls).toEqual([['https://files.example/2?sig=x']]);
  await tap(/Trigger Late Rx/, 'switch');
  await tap('Acknowledge Radiology Result');
  expect(bodiesOf(server, 'POST /consultations/con-6/acknowledge-result')).toEqual([
    { resultId: 'lost', resultType: 'radiology', latePrescribe: true },
  ]);
});

test('in a consultation a report is acknowledged with one press, and goes with the diagnosis that rests on it', async () => {
  const server = await openScreen('/consult/con-6?tab=orders', { as: 'doctor' });
  await tap('Quick Acknowledge');
  expect(bodiesOf(server, 'POST /consultations/con-6/acknowledge-result')).toEqual([
    { resultId: 'rad-result-5', resultType: 'radiology' },
  ]);
  expect(screen.queryByText('Quick Acknowledge')).toBeNull();

  await tap(/Brief/, 'tab');
  await tap('Screening Mammogram');
  type('Diagnosis', 'Fibrocystic change');
  await tap('Save Diagnosis');
  expect(bodiesOf(server, 'PATCH /consultations/con-6/diagnosis')).toMatchObject([
    { radiologyResultIds: ['rad-result-5'] },
  ]);
});
