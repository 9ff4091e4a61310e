import { patientsApi } from './patients';

const server = jest.fn<Response | Promise<Response>, [path: string]>();
const ok = (data: unknown, extras?: object) => new Response(JSON.stringify({ success: true, data, ...extras }));
const failed = () => new Response(null, { status: 503 });

beforeEach(() => {
  server.mockReset();
  globalThis.fetch = async (url) => server(String(url).replace(/.*\/api\/v1/, ''));
});

test('radiology results are shown once they are released', async () => {
  server.mockResolvedValue(
    ok([
      { resultId: ' ', orderId: 'o-1', reportStatus: ' FINAL ', studyType: 'CT', date: '2025-01-02' },
      { id: 'r-2', status: 'amended', findings: ' ', summary: 'Clear' },
      { id: 'r-3', status: 'preliminary' },
      { id: 'r-4' },
      { status: 'final' },
      null,
    ]),
  );
  expect(await patientsApi.radiologyResults()).toEqual([
    { resultId: 'o-1', orderId: 'o-1', reportStatus: ' FINAL ', modality: 'CT', createdAt: '2025-01-02' },
    { resultId: 'r-2', reportStatus: 'amended', modality: 'unknown', findings: 'Clear' },
  ]);
});

test('a collection the patient did not book is scheduled with the laboratory', async () => {
  server.mockResolvedValueOnce(failed()).mockResolvedValueOnce(ok('booked'));
  expect(await patientsApi.requestLabCollectionSchedule('o-1', {})).toBe('booked');
  expect(server).toHaveBeenLastCalledWith('/lab/orders/o-1/collection-schedule');
});

test('the present admission stands in for a list that cannot be had', async () => {
  const status = { admitted: true, admissionId: 'a-1', ward: 'B', admittedAt: '', admissionDate: '2025-01-02' };
  server.mockResolvedValueOnce(failed()).mockResolvedValueOnce(ok(status));
  expect(await patientsApi.admissions()).toEqual([
    { admissionId: 'a-1', ward: 'B', status: 'active', admissionDate: '2025-01-02' },
  ]);
  server.mockImplementation(failed);
  expect(await patientsApi.admissions()).toEqual([]);
});

test('what a patient owes is summed up where the server does not', async () => {
  const data = [{ outstandingBalance: 0.1 }, { outstandingBalance: '0.2' }, { outstandingBalance: null }, {}];
  server.mockResolvedValueOnce(ok(data));
  expect(await patientsApi.creditBalances()).toEqual({ data, totalOutstanding: 0.3 });
  server.mockResolvedValueOnce(ok(data, { totalOutstanding: 0 }));
  expect((await patientsApi.creditBalances()).totalOutstanding).toBe(0);
});
