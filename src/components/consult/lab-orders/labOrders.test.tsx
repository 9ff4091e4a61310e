import { screen } from '@testing-library/react-native';

import { type } from '../../../../dev/test/app';
import { bodiesOf, redraw, said, showSheet, tap } from '../../../../dev/test/sheet';
import { LabOrderSheet } from './LabOrderSheet';
import { LabResultReviewSheet } from './LabResultReviewSheet';

test('an order holds the rows that name a test', async () => {
  const server = await showSheet(
    <LabOrderSheet visible consultationId="con-6" onClose={jest.fn()} onOrdered={jest.fn()} />,
  );
  await tap('Create lab order');
  expect(said()).toBe('Add at least one test');
  await tap('+ Add test');
  type('Test 2', ' HbA1c ');
  await tap('Create lab order');
  expect(bodiesOf(server, 'POST /consultations/con-6/lab-order')).toEqual([
    { tests: [{ testName: 'HbA1c', name: 'HbA1c' }], priority: 'normal' },
  ]);
});

const review = { visible: true, consultationId: 'con-4', onClose: jest.fn() };
const NOTES = 'Doctor Assessment & Plan Update *';

test('only a result that the laboratory or its range calls normal is shown as normal', async () => {
  const findings = [
    { name: 'Malaria RDT', value: 'Seen', flag: 'positive' },
    { name: 'Hepatitis C', value: 'Reactive', flag: 'positive' },
    { name: 'Urea', value: 5 },
    { name: 'Sodium', value: 140, flag: 'normal' },
    { name: 'Potassium', value: 7.2, flag: 'normal', referenceRange: '3.5 - 5.1 mmol/L' },
    { name: 'Malaria', value: '+++', flag: 'normal', referenceRange: 'Negative' },
    { name: 'HIV 1/2', value: '', flag: 'normal' },
    { name: 'Chloride', value: 100, referenceRange: '98 - 107 mmol/L' },
  ];
  await showSheet(<LabResultReviewSheet {...review} findings={findings} />);
  expect(screen.getByText('⚠️ Critical Finding Detected (1)')).toBeTruthy();
  expect(screen.getByText('POSITIVE')).toBeTruthy();
  expect(screen.getAllByText('NORMAL')).toHaveLength(2);
  expect(screen.getAllByText('Not flagged')).toHaveLength(1);
  expect(screen.getAllByText('OUTSIDE RANGE')).toHaveLength(2);
});

test('a review outlives a closed sheet, but not its consultation', async () => {
  const server = await showSheet(<LabResultReviewSheet {...review} />);
  type(NOTES, 'Treat for malaria');
  await tap('Room 3');
  await redraw(<LabResultReviewSheet {...review} visible={false} />);
  await redraw(<LabResultReviewSheet {...review} />);
  await tap('Recall to Room 3');
  expect(screen.getByLabelText(NOTES)).toHaveDisplayValue('');
  await redraw(<LabResultReviewSheet {...review} consultationId="con-6" />);
  await tap('Recall to Room 1');
  expect(said()).toBe('Enter clinical assessment notes (min 3 chars)');
  expect(bodiesOf(server, 'POST /consultations/:id/lab-review-complete')).toEqual([
    { action: 'recall_to_room', clinicalNotes: 'Treat for malaria', roomId: 'Room 3' },
  ]);
});

test('a review whose answer comes once the doctor has gone on is not offered for the next results', async () => {
  const server = await showSheet(<LabResultReviewSheet {...review} />);
  const letGo = server.hold('POST /consultations/:id/lab-review-complete');
  type(NOTES, 'Treat for malaria');
  await tap('Recall to Room 1');
  await redraw(<LabResultReviewSheet {...review} consultationId="con-6" />);
  letGo();
  await redraw(<LabResultReviewSheet {...review} />);
  expect(screen.getByLabelText(NOTES)).toHaveDisplayValue('');
});
