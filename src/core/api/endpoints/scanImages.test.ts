import { radImagingApi } from './scanImages';

test('scans without a name or type get fitting ones', async () => {
  let sent: RequestInit | undefined;
  globalThis.fetch = async (url, init) => {
    if (String(url).startsWith('blob:')) return new Response('pixels');
    sent = init;
    return new Response('{}');
  };
  await radImagingApi.uploadImages('c-1', 'r-1', [{ uri: 'blob:1' }, { uri: 'blob:2', name: 'study.DCM' }]);
  const files = (sent?.body as FormData).getAll('images') as File[];
  expect(files.map(({ name, type }) => [name, type])).toEqual([
    ['scan_1.jpg', 'image/jpeg'],
    ['study.DCM', 'application/dicom'],
  ]);
});
