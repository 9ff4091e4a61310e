/*
 * Drives the whole screen through its visible labels against a fake server. Each test opens the
 * route under one staff role, searches, then answers the challenge or picks an account, and checks
 * what is shown or the bodies the server recorded. The role decides the path: receptionist and
 * pharmacist go through a challenge, support goes through a list.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { imagePicker } from '@/platform/imagePicker';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, press, type } from '../../../../dev/test/app';
import { PHOTO } from '../../../../dev/test/camera';
import { tap } from '../../../../dev/test/sheet';

const CHALLENGE = 'POST /ai-intake/care-station/lookup/challenge';
const VERIFY = 'POST /ai-intake/care-station/lookup/verify';
const OPEN = 'Verify & Open Patient Record';

/**
 * The pattern covers both labels of the search field, "Find patient by" at the counter and "Search
 * patient by" for support, so the helper works under either role.
 */
async function find(text: string) {
  fireEvent.changeText(await screen.findByLabelText(/^(Find|Search) patient by/), text);
  await press('Search');
}

it('tells an email, a phone and an MRN apart, and a failed search from an empty one', async () => {
  const server = await openScreen('/patient-verify', { as: 'receptionist' });
  // One input for each branch of the search: the address is lowercased, the phone loses its space
  // and hyphen, and '123456' is an MRN because a phone needs at least seven characters.
  for (const text of ['No@Body.example', '+234 803-000', '123456']) {
    await find(text);
    await screen.findByText('No patients found');
  }
  // The mode and the SMS flag are the same for all three, so they are taken off and only the
  // identifying field is compared.
  expect(server.requests(CHALLENGE).map(({ body: { mode, sendOtp, ...who } }) => who)).toEqual([
    { email: 'no@body.example' },
    { phone: '+234803000' },
    { mrn: '123456' },
  ]);
  server.answer(CHALLENGE, new Refusal(500, 'Lookup is down'));
  await find('123456');
  await screen.findByText("Couldn't search patients");
  expect(screen.queryByText('No patients found')).toBeNull();
});

it('opens a record by the right code alone, and clears its patient for controlled medicines', async () => {
  const server = await openScreen('/patient-verify', { as: 'pharmacist' });
  await find('08035550103');
  // A refused code must leave the challenge open, since the next step answers the same one by
  // another method.
  fireEvent.changeText(await screen.findByLabelText('SMS OTP Code'), '000000');
  await press(OPEN);
  await screen.findByText('That does not match this account.');
  await tap('6-Digit Code', 'tab');
  type('Patient In-App 6-Digit Code', '123456');
  await press(OPEN);

  // The spaces around the number must be gone from the body, and the notes, left blank, must not
  // be in it.
  fireEvent.changeText(await screen.findByLabelText('ID Number'), ' A123 ');
  await press('Passport');
  await press('Verify ID');
  await screen.findByText('Patient ID verified');
  const [sighting] = server.requests('POST /pharmacies/patients/pat-3/verify-physical-id');
  expect(sighting?.body).toEqual({ idType: 'passport', idNumber: 'A123' });
});

it('opens the record of a patient without a phone once staff have matched the face', async () => {
  const server = await openScreen('/patient-verify', { as: 'receptionist' });
  await find('08035550103');
  await tap('No-Phone Fallback', 'tab');
  await tap('Caregiver OTP', 'tab');
  type('Caregiver SMS OTP', '123456');
  // A complete caregiver code is not enough while the face match is unconfirmed.
  expect(screen.getByRole('button', { name: OPEN })).toBeDisabled();
  await press('Confirm face match visually');
  await press(OPEN);
  await screen.findByText('Blessing Akpan');
  // The caregiver's code is expected twice, beside the method and inside the evidence.
  expect(server.requests(VERIFY)[0]?.body).toMatchObject({
    method: 'staff_no_phone_fallback',
    caregiverOtpCode: '123456',
    fallbackEvidence: { faceMatchConfirmed: true, secondaryMethod: 'caregiver_otp', caregiverOtpCode: '123456' },
  });
});

it('starts each challenge without the evidence, or the late answer, of the one before', async () => {
  const server = await openScreen('/patient-verify', { as: 'receptionist' });
  // Keeps the resolver of the pending verification, so that the test decides when the first answer
  // arrives.
  let answer = (_: unknown) => {};
  server.answer(VERIFY, () => new Promise((done) => (answer = done)));
  await find('08035550103');
  await tap('No-Phone Fallback', 'tab');
  await tap('Physical ID', 'tab');
  type('Last 4 digits', '4821');
  await press('Confirm face match visually');
  await press(OPEN);

  await find('08035550104');
  await tap('No-Phone Fallback', 'tab');
  // The answer for the first patient comes while the second one's challenge is shown. It must not
  // open a record over it, and the face match confirmed before must be asked for again.
  await act(async () => answer({ patient: { userId: 'pat-3', firstName: 'Blessing' } }));
  expect(screen.getByText(/Account matched: Segun/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Confirm face match visually' })).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: OPEN })).toBeDisabled();
});

it("lets support pick an account, and take its face photo with the device's own camera", async () => {
  // Stands in for the device: permission is granted and a fixed photo is returned, so the expected
  // data URL can be built from the same photo.
  jest.spyOn(imagePicker, 'mayUseCamera').mockResolvedValue(true);
  jest.spyOn(imagePicker, 'take').mockResolvedValue(PHOTO);
  const server = await openScreen('/patient-verify', { as: 'support' });
  await find('Fatima');
  await press(/Fatima Aliyu/);
  await screen.findByText('Physical ID confirmation needs a clinician or pharmacist');
  await press('📷 Capture Live Face Photo');
  await press('Open System Camera');
  await press('Save Live Face Photo');
  await screen.findByText('Face Photo Verified');
  expect(server.requests('POST /ai-intake/care-station/patients/pat-2/face-photo')[0]?.body).toEqual({
    facePhotoDataUrl: `data:image/jpeg;base64,${PHOTO.base64}`,
    facePhotoSource: 'live_camera_staff',
  });
  // Picking from the list must not open a challenge, which would send the patient an SMS.
  expect(server.requests(CHALLENGE)).toEqual([]);
});
