import { readRefillRequests } from '@/components/queue/refills/refills';

import { buildPendingRefillList } from './patientRefills';

test("the patient's word on a request stands, the doctor's list fills it in, and nobody else's is shown", () => {
  const own = [
    { id: 'a', status: 'Pending', notes: 'Nearly out', medications: [] },
    { id: 'b', status: 'declined' },
    { id: 'd', status: 'pending', prescriptionId: 'rx' },
  ];
  const doctors = [
    { id: 'b', patientId: 'p', status: 'pending' },
    {
      id: 'a',
      patientId: 'p',
      status: 'pending',
      consultationId: 'c1',
      prescriptionId: 'rx',
      medications: ['Insulin'],
    },
    { id: 'c', patientId: 'other', status: 'pending' },
  ];
  expect(buildPendingRefillList('p', readRefillRequests(own), readRefillRequests(doctors))).toMatchObject([
    { id: 'a', notes: 'Nearly out', consultationId: 'c1', medications: ['Insulin'] },
    { id: 'd', consultationId: 'c1' },
  ]);
});
