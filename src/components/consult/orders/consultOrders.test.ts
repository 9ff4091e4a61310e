import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { fetchConsultOrdersData } from './consultOrders';

test("the doctor's own prescriptions never stand in for the patient's", async () => {
  const server = new StandIn();
  globalThis.fetch = server.fetch as typeof fetch;
  server.answer('GET /patients/prescriptions', [{ id: 'own' }]);
  server.answer('GET /patient-lab/my-orders', [{ id: 'own' }, { id: 'ordered', consultationId: 'con-6' }]);
  server.answer('GET /consultations/:id/patient-summary', new Refusal(500, 'Down'));
  const held = {
    activePrescriptions: [{ id: 'a', consultationId: 'con-6' }, { id: 'b', consultationId: 'con-1' }, { id: 'c' }],
  };
  expect(await fetchConsultOrdersData('con-6', 'pat-15', held)).toMatchObject({
    rx: [{ id: 'a' }, { id: 'c' }],
    labs: [{ id: 'ordered' }],
    summary: undefined,
  });
});
