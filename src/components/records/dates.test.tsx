import { screen } from '@testing-library/react-native';

import { formatDate } from '@/core/rules/time';

import { addImagingOrder, imagingResults, studies } from '../../../dev/server/records/imagingOrders';
import { addLabOrder } from '../../../dev/server/records/labOrders';
import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass } from '../../../dev/test/app';
import { tap } from '../../../dev/test/sheet';

const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

describe('what stands in a patient’s chart has its date', () => {
  test('an imaging report', async () => {
    const server = new StandIn();
    const [, model] = imagingResults(server.world);
    if (!model) throw new Error();
    const report = {
      ...model,
      resultId: 'old',
      orderId: 'o',
      patientId: 'pat-1',
      studyName: 'Chest X-Ray',
      images: [],
    };
    imagingResults(server.world).push({ ...report, findings: 'Large pneumothorax.', createdAt: daysAgo(300) });
    const order = { patientId: 'pat-1', studies: studies(server.world).slice(0, 1), status: 'completed' };
    addImagingOrder(server.world, { ...order, resultId: 'old', createdAt: daysAgo(300) });
    await openScreen('/patient/pat-1?consultationId=con-1', { as: 'doctor', server });
    await tap(/^Imaging/, 'tab');
    expect(screen.getByText(/^Findings: Large pneumothorax/)).toBeOnTheScreen();
    expect(screen.queryAllByText(new RegExp(formatDate(daysAgo(300))))).not.toEqual([]);
  });
  test('a laboratory result', async () => {
    const server = new StandIn();
    addLabOrder(server.world, {
      ...{ patientId: 'pat-1', tests: ['Electrolytes'], status: 'validated', resultId: 'k' },
      ...{ validatedAt: daysAgo(400), createdAt: daysAgo(400) },
      results: [{ testName: 'Potassium', value: '6.8', unit: 'mmol/L', referenceRange: '', status: 'high', notes: '' }],
    });
    await openScreen('/patient/pat-1?consultationId=con-1', { as: 'doctor', server });
    await tap(/^Labs/, 'tab');
    expect(screen.getByText('6.8 mmol/L')).toBeOnTheScreen();
    expect(screen.queryAllByText(new RegExp(formatDate(daysAgo(400))))).not.toEqual([]);
  });
});

test('two patients of one name can be told apart', async () => {
  const server = new StandIn();
  const visit = { patientName: 'Blessing Akpan', status: 'completed' };
  server.answer('GET /doctors/me/consultations', [
    { ...visit, consultationId: 'c1', patientId: 'pat-3', chiefComplaint: 'Asthma', createdAt: daysAgo(1) },
    { ...visit, consultationId: 'c2', patientId: 'pat-99', chiefComplaint: 'Cough', createdAt: daysAgo(9) },
  ]);
  await openScreen('/patients', { as: 'doctor', server });
  await pass(2);
  const [one, other] = screen.getAllByRole('button', { name: /^Blessing Akpan/ });
  const textOf = (card?: typeof one) =>
    JSON.stringify(card?.findAll(({ type }) => String(type) === 'Text').map(({ props }) => props.children));
  expect(textOf(one)).not.toBe(textOf(other));
});
