import { screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../../dev/test/sheet';
import { keysOf } from '../../../../dev/test/ward';

test('nurse calls are answered, and a worklist that failed is never called empty', async () => {
  const server = new StandIn();
  const call = { nurseCallId: 'call-1', status: 'submitted' };
  // Set before the screen opens, so that the very first reading fails and there is no older list
  // to fall back on.
  server.answer('GET /nurse-calls/fac-1', new Refusal(500, ''));
  await openScreen('/ward', { as: 'nurse', server });
  await screen.findByText('The nurse-call worklist is unavailable. Do not assume it is empty.');
  server.answer('GET /nurse-calls/fac-1', [call]);
  await press('Retry');
  await press('Acknowledge');
  await screen.findByText('Nurse call acknowledged');
  // The empty list must be in place before Resolve is pressed, because the reading that follows
  // the action is what clears the worklist.
  server.answer('GET /nurse-calls/fac-1', []);
  await press('Resolve');
  await screen.findByText('No active nurse calls.');
  // Checks the body as well, since the code is filled in by the card and never asked of the nurse.
  expect(bodiesOf(server, 'POST /nurse-calls/fac-1/call-1/resolve')).toEqual([{ resolutionCode: 'attended' }]);
});

test('a worklist that nothing has refreshed for long is not called empty', async () => {
  const server = new StandIn();
  server.answer('GET /nurse-calls/fac-1', []);
  await openScreen('/ward', { as: 'nurse', server });
  await screen.findByText('No active nurse calls.');
  // From here on the answers hang instead of failing, so no error appears and only the age of the
  // list can withdraw the claim.
  server.hold('GET /nurse-calls/fac-1');
  await pass(120);
  expect(screen.queryByText('No active nurse calls.')).toBeNull();
});

test('a hanging acknowledgement holds up no other call', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  // The asterisk covers any call's acknowledgement, so the held request stays open while another
  // call is resolved.
  server.hold('POST /nurse-calls/fac-1/*/acknowledge');
  await press('Acknowledge');
  await tapOneOf('Resolve', 1);
  await screen.findByText('Nurse call resolved');
});

test('a patient is admitted to a bed of the chosen ward, and the next admission starts without them', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  await press('+ Admit Patient');
  type('Find registered patient', 'fatima');
  await press(/^Fatima Aliyu/);
  await press('Bed 4');
  // The ward is changed after a bed was chosen, and the body expected below names the new ward and
  // no bed: a bed belongs to its ward.
  await press('Surgical Ward (5 free)');
  await press('Confirm Admission');
  // The first try without a diagnosis is stopped with a message. The single body expected below
  // shows that it sent nothing.
  await screen.findByText('Enter the primary admitting diagnosis');
  // The spaces around the word are there on purpose: the body must carry it trimmed.
  type('Primary admitting diagnosis / clinical indication', ' Appendicitis ');
  await press('Confirm Admission');
  await screen.findByText('Fatima Aliyu admitted');
  expect(bodiesOf(server, 'POST /hospitals/fac-1/admissions')).toEqual([
    {
      patientId: 'pat-2',
      patientName: 'Fatima Aliyu',
      primaryDiagnosis: 'Appendicitis',
      wardId: 'SURG',
      admissionType: 'elective',
    },
  ]);
  await screen.findByText('3 under your care');

  // Opened anew, the sheet must ask for a patient again instead of keeping the one just admitted.
  await press('+ Admit Patient');
  await press('Confirm Admission');
  await screen.findByText('Search and select a registered patient first');
});

test('an admission whose answer was lost is the same one when it is sent again, though its bed is taken by now', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  const ADMIT = 'POST /hospitals/fac-1/admissions';
  await press('+ Admit Patient');
  type('Find registered patient', 'fatima');
  await press(/^Fatima Aliyu/);
  await press('Bed 4');
  type('Primary admitting diagnosis / clinical indication', 'Appendicitis');
  // The answers to this request get lost until mend is called, so the nurse can't tell whether the
  // admission went through.
  const mend = server.lose(ADMIT);
  await tap('Confirm Admission');
  await pass(12);
  mend();
  await press('Confirm Admission');
  await screen.findByText('Fatima Aliyu admitted');
  // The same key on both requests is what marks the second as a repeat of the first rather than a
  // new admission.
  const [first, again] = keysOf(server, ADMIT);
  expect(again).toBe(first);
});

test('what is typed of a patient, also before they were chosen, is there for them alone until it was sent', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  const DIAGNOSIS = 'Primary admitting diagnosis / clinical indication';
  const choose = async (name: string) => {
    type('Find registered patient', name);
    await press(new RegExp(`^${name}`));
  };
  await press('+ Admit Patient');
  type(DIAGNOSIS, 'Appendicitis');
  await choose('Fatima Aliyu');
  // Appends to what the field holds now, so the text expected at the end also proves that the
  // words typed before choosing went over to this patient.
  type(DIAGNOSIS, `${valueOf(DIAGNOSIS)}, perforated`);
  await choose('Nneka Onuoha');
  // Another patient's form must not show the first one's diagnosis.
  expect(valueOf(DIAGNOSIS)).not.toMatch(/perforated/);
  await press('Cancel');
  await press('+ Admit Patient');
  await press('Confirm Admission');
  await screen.findByText('Search and select a registered patient first');
  // After cancelling, no patient is chosen, so the field starts blank; the text returns only once
  // its patient is chosen again.
  expect(valueOf(DIAGNOSIS)).toBe('');
  await choose('Fatima Aliyu');
  await press('Confirm Admission');
  await screen.findByText('Fatima Aliyu admitted');
  expect(bodiesOf(server, 'POST /hospitals/fac-1/admissions')).toMatchObject([
    { primaryDiagnosis: 'Appendicitis, perforated' },
  ]);
});
