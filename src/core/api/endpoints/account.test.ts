/*
 * Checks that uploadAvatar, given a local photo address and no base64 content, reads the photo
 * through fetch and posts it in a form as a named JPEG file.
 */
import { accountApi } from './account';

test('a photo on the device travels as a file', async () => {
  let sent: RequestInit | undefined;
  globalThis.fetch = async (url, init) => {
    if (String(url).startsWith('blob:')) return new Response('pixels');
    sent = init;
    return new Response('{}');
  };
  await accountApi.uploadAvatar('blob:photo');
  const form = sent?.body as FormData;
  expect(form.get('facePhotoSource')).toBe('live_camera_self');
  const file = form.get('avatar') as File;
  expect([file.name, file.type, await file.text()]).toEqual(['avatar.jpg', 'image/jpeg', 'pixels']);
});
