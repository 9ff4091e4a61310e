import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Dimensions } from 'react-native';

import * as keyboard from '@/platform/keyboard';

import { Refusal } from '../../../../dev/server/api';
import { chat } from '../../../../dev/server/areas/consult/workspace';
import { visitOf } from '../../../../dev/server/records/visits';
import { StandIn } from '../../../../dev/server/standIn';
import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { openConsultation as open } from '../../../../dev/test/consultation';
import { bodiesOf } from '../../../../dev/test/sheet';
import * as workspace from './useWorkspace';

const SAVE = 'PATCH /consultations/:id/diagnosis';
const STATUS = 'PATCH /consultations/:id/status';

const showTab = (name: string) => act(async () => fireEvent.press(screen.getByRole('tab', { name })));
const openAddendum = () =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name: /Add Timestamped Addendum/ })[0]!));

/** Keeps a route's answer back until the test gives it. */
function hold(server: StandIn, where: string) {
  let give = (_: unknown) => {};
  server.answer(where, () => new Promise((done) => (give = done)));
  return async (answer: unknown) => {
    give(answer);
    await pass(0.1);
  };
}

describe('opening', () => {
  test.each([
    ['con-7', 'doctor', 1],
    ['con-6', 'doctor', 0],
    ['con-2', 'doctor', 0],
    ['con-7', 'midwife', 0],
  ])('%s by the %s starts it %i times, however often it is loaded', async (id, as, starts) => {
    const server = new StandIn();
    server.answer(STATUS, {});
    await open(id, { as, server });
    await act(async () => router.push('/notification-settings'));
    await act(async () => router.back());
    await pass(0.1);
    expect(server.requests(`GET /consultations/${id}`)).toHaveLength(2);
    expect(server.requests(STATUS)).toHaveLength(starts);
  });

  test('a doctor claims a patient who waits, and the differential is worked out once and then polled', async () => {
    const server = await open('con-2');
    await press('🩺 Claim & Start Consultation');
    await screen.findByText('Patient claimed — consultation started');
    await screen.findByText('In Progress');
    expect(screen.queryByText('Unclaimed Waiting Patient')).toBeNull();
    expect(bodiesOf(server, 'POST /consultations/:id/ddx/compute')).toEqual([{ trigger: 'initial_open' }]);

    server.answer('GET /consultations/:id/ddx', { differentials: [{ diagnosis: 'Dengue' }] });
    await pass(10.1);
    screen.getByRole('button', { name: '+ Set Dx: Dengue' });
  });

  test('a consultation that is no longer there offers no step', async () => {
    const server = await open('con-6');
    await act(async () => router.push('/notification-settings'));
    server.answer('GET /consultations/:id', new Refusal(404, 'This visit has moved to another site.'));
    await act(async () => router.back());
    await screen.findByText('This visit has moved to another site.');
    expect(screen.queryByRole('button', { name: 'Complete consultation' })).toBeNull();
  });

  test('allergies are not called none while the health record has not come', async () => {
    const server = new StandIn();
    server.answer('GET /consultations/:id/patient-summary', new Refusal(500, 'Down'));
    await open('con-6', { server });
    screen.getByText('Not loaded');
  });

  test('the folded context says how many allergies there are beside the first', async () => {
    const server = new StandIn();
    server.answer('GET /consultations/:id/patient-summary', { allergies: ['Latex', 'Penicillin', 'Aspirin'] });
    await open('con-6', { server });
    await press('Toggle pinned clinical context header');
    screen.getByText(/⚠️ Latex \+2 more/);
  });

  test('nothing typed or answered for one patient reaches the next', async () => {
    const server = await open('con-6');
    const answer = hold(server, 'POST /consultations/:id/accept-draft');
    type('Diagnosis', 'Diabetes');
    await press('✨ Accept Plan & Pre-fill Rx');
    await act(async () => router.setParams({ id: 'con-7' }));
    await screen.findByText('Efosa I. ›');
    await answer({});

    expect(screen.getByLabelText('Diagnosis')).toHaveDisplayValue('');
    expect(screen.queryByLabelText('Clinical note')).toBeNull();
    expect(screen.queryByDisplayValue(/Metformin/)).toBeNull();
  });
});

test('typing draws its own field again, not the workspace', async () => {
  await open('con-6');
  await press('✍️ Write Clinical Note');
  const draws = jest.spyOn(workspace, 'useWorkspace');
  type('Clinical note', 'Feet examined.');
  type('Diagnosis', 'Diabetes');
  expect(draws).not.toHaveBeenCalled();

  await showTab('Chat');
  expect(draws).toHaveBeenCalled();
  draws.mockClear();
  type('Message patient…', 'Any thirst?');
  expect(draws).not.toHaveBeenCalled();
  draws.mockRestore();
});

test('the chat gives the keyboard its room, as every tab does on a small phone, and a look at it loses nothing that waits in a sheet', async () => {
  const listeners = new Set<(state: keyboard.KeyboardState) => void>();
  const following = jest.spyOn(keyboard, 'onKeyboardChange').mockImplementation((tell) => {
    listeners.add(tell);
    return () => void listeners.delete(tell);
  });
  const showKeyboard = (visible: boolean) => act(() => listeners.forEach((tell) => tell({ visible, height: 300 })));
  const server = new StandIn();
  visitOf(server.world, 'con-6').locked = true;
  await open('con-6', { server });
  await openAddendum();
  type('Enter addendum note…', 'Called her back.');
  await press('Cancel');
  await pass(0.5);

  await showTab('Chat');
  type('Message patient…', 'Any chills?');
  showKeyboard(true);
  expect(screen.queryByText(/R2 Clinical Context|AI Co-Pilot|View patient records|In Progress/)).toBeNull();
  expect(screen.getByLabelText('Message patient…')).toHaveDisplayValue('Any chills?');
  showKeyboard(false);

  await showTab('Brief & Note');
  await openAddendum();
  expect(screen.getByLabelText('Enter addendum note…')).toHaveDisplayValue('Called her back.');

  const window = Dimensions.get('window');
  const isContextShown = () => !!screen.queryByText(/R2 Clinical Context/);
  showKeyboard(true);
  expect(isContextShown()).toBe(true);
  act(() => Dimensions.set({ window: { ...window, height: 640, fontScale: 1.3 } }));
  expect(isContextShown()).toBe(false);
  act(() => Dimensions.set({ window }));
  following.mockRestore();
});

test('what is recorded, ordered or acknowledged in a sheet shows in the workspace at once', async () => {
  const server = await open('con-6');
  await press('Add vitals / rapid test');
  type('Temperature', '38.2');
  await press('Add to patient');
  await screen.findByText('Temp · 38.2');

  await showTab('Orders');
  await press('Order labs');
  type('Test 1', 'Lipid profile');
  await press('Create lab order');
  await screen.findByText('Lab orders (2)');

  await press(/^Quick Acknowledge/);
  await pass(0.1);
  expect(bodiesOf(server, 'POST /consultations/:id/acknowledge-result')).toEqual([
    { resultId: expect.any(String), resultType: 'radiology' },
  ]);
  expect(screen.queryByRole('button', { name: /^Quick Acknowledge/ })).toBeNull();
});

test('a sheet whose write has arrived closes while the lists are still being read', async () => {
  const server = await open('con-6');
  await press('Record Hx');
  // Only the read before it is answered.
  let reads = 0;
  server.answer('GET /consultations/:id/patient-summary', () => (reads++ ? new Promise(() => {}) : {}));
  await press('Save Structured History');
  await pass(1);
  screen.getByText('Structured patient history saved');
  expect(screen.queryByText('Record Structured History')).toBeNull();
});

describe('diagnosis and note', () => {
  test('a note that is generated during a look at the chat is there afterwards', async () => {
    const server = await open('con-6');
    const answer = hold(server, 'POST /clinical-docs/consultations/:id/soap-note');
    await press('✨ SOAP note');
    await showTab('Chat');
    await answer({ id: 'note-1', content: 'Thirst for a week.' });
    await showTab('Brief & Note');
    expect(screen.getByLabelText('Clinical note')).toHaveDisplayValue('Thirst for a week.');
  });

  test('a note alone is saved under a pending diagnosis, and what is typed during the save stays', async () => {
    const server = await open('con-6');
    await press('Save Diagnosis');
    await screen.findByText('Enter a diagnosis or clinical note');

    const answer = hold(server, SAVE);
    await press('✍️ Write Clinical Note');
    type('Clinical note', ' Feet examined. ');
    await press('Save Diagnosis');
    type('Clinical note', 'Feet examined. No ulcer.');
    await answer({});

    screen.getByText('Clinical note & diagnosis saved');
    expect(bodiesOf(server, SAVE)).toEqual([{ diagnosis: 'Pending clinical assessment', notes: 'Feet examined.' }]);
    expect(screen.getByLabelText('Clinical note')).toHaveDisplayValue('Feet examined. No ulcer.');
  });

  test('an emptied note stays on record, an emptied diagnosis is taken back, and neither field fills itself again', async () => {
    const server = new StandIn();
    Object.assign(visitOf(server.world, 'con-6'), { diagnosis: 'Malaria', notes: 'Thirst for a week.' });
    await open('con-6', { server });
    type('Clinical note', '');
    type('Diagnosis', '');
    await pass(61);
    expect([valueOf('Clinical note'), valueOf('Diagnosis')]).toEqual(['', '']);
    await press('Save draft');
    await screen.findByText(/^A saved note can't be emptied/);
    await press('Save Diagnosis');
    await screen.findByText('Enter a diagnosis or clinical note');
    expect(server.requests(SAVE)).toHaveLength(0);

    // Who comes back finds what is recorded.
    await act(async () => router.back());
    await act(async () => router.push('/consult/con-6'));
    await screen.findByDisplayValue('Thirst for a week.');
    expect(valueOf('Diagnosis')).toBe('Malaria');
    type('Diagnosis', '');
    await press('Save Diagnosis');
    await pass(0.5);
    type('Diagnosis', 'Type 2 diabetes');
    type('Clinical note', '');
    await press('Save Diagnosis');
    await pass(0.5);
    expect(bodiesOf(server, SAVE)).toEqual([
      { diagnosis: 'Pending clinical assessment' },
      { diagnosis: 'Type 2 diabetes' },
    ]);
    expect(valueOf('Clinical note')).toBe('');
  });

  test.each([
    ['emptied', '', 'Pending clinical assessment', '(B54)'],
    ['corrected', 'Malaria', 'Malaria', 'Malaria (B54)'],
  ])('a diagnosis that was %s in the wrap-up is saved so, and the final one', async (_, typed, saved, final) => {
    const server = new StandIn();
    Object.assign(visitOf(server.world, 'con-6'), { diagnosis: 'Type 2 diabetes' });
    await open('con-6', { server });
    await press(/Visit Wrap-Up/);
    type('Working / Final Diagnosis', typed);
    type('ICD-10 Code (optional)', 'B54');
    await press(/Complete Visit/);
    await pass(0.5);
    expect(bodiesOf(server, SAVE)).toEqual([{ diagnosis: saved }]);
    expect(bodiesOf(server, 'POST /consultations/:id/complete')).toMatchObject([{ diagnosis: final }]);
  });

  test("a note that was not stored is not signed; one that was is signed with the doctor's own words", async () => {
    const server = await open('con-6');
    await press('✍️ Write Clinical Note');
    type('Clinical note', 'Feet examined.');
    server.isAway = true;
    await press('Finalize');
    await screen.findByText(/^No answer came/);
    screen.getByText('Draft');

    server.isAway = false;
    await press('Finalize');
    await screen.findByText('Note finalized');
    expect(bodiesOf(server, 'PATCH /clinical-docs/*')).toEqual([{ content: 'Feet examined.', finalized: true }]);
    expect(screen.queryByLabelText('Clinical note')).toBeNull();
  });

  test('a note whose signing got no answer is signed again, not beside a second one', async () => {
    const server = await open('con-6');
    await press('✍️ Write Clinical Note');
    type('Clinical note', 'Feet examined.');
    const mend = server.lose('PATCH /clinical-docs/*');
    await press('Finalize');
    await screen.findByText(/^No answer came/);
    mend();
    await press('Finalize');
    await screen.findByText('Note finalized');
    expect(visitOf(server.world, 'con-6').clinicalNotes).toHaveLength(1);
  });

  test('what is generated anew takes the place of what was generated before, and not of what was typed', async () => {
    const server = await open('con-6');
    const generate = async (content: string) => {
      server.answer('POST /clinical-docs/consultations/:id/soap-note', { id: 'note-1', content });
      await press('✨ SOAP note');
      await pass(0.1);
    };
    await press('✍️ Write Clinical Note');
    type('Clinical note', 'Feet examined.');
    await generate('Thirst for a week.');
    await showTab('Chat');
    await showTab('Brief & Note');
    await generate('Thirst for a week, and a fever since today.');
    expect(valueOf('Clinical note')).toBe('Feet examined.\n\nThirst for a week, and a fever since today.');
  });

  test.each([
    ['✨ SOAP note', 'soap-note'],
    ['🏥 Discharge', 'discharge-summary'],
  ])('what %s generates is edited and saved as its own document', async (button, route) => {
    const server = new StandIn();
    visitOf(server.world, 'con-6').consultationType = 'Inpatient';
    await open('con-6', { server });
    await press(button);
    expect(server.requests(`POST /clinical-docs/consultations/con-6/${route}`)).toHaveLength(1);
    expect(await screen.findByLabelText('Clinical note')).toHaveDisplayValue(/^SUBJECTIVE\sFasting.*\sOBJECTIVE\s/s);
    type('Clinical note', 'Shorter.');
    await press('Save draft');
    await screen.findByText('Draft saved');
    expect(bodiesOf(server, 'PATCH /clinical-docs/*')).toEqual([{ content: 'Shorter.', finalized: false }]);
    expect(server.requests(SAVE)).toHaveLength(0);
  });

  test('what the wrap-up adds to a generated note is seen in it, and signed with it', async () => {
    const server = await open('con-6');
    await press('✨ SOAP note');
    await screen.findByLabelText('Clinical note');
    await press(/Visit Wrap-Up/);
    type('Clinical / SOAP Note', 'Feet examined.');
    await press('Close');
    await pass(0.5);
    expect(screen.getByLabelText('Clinical note')).toHaveDisplayValue('Feet examined.');
    await press('Finalize');
    await screen.findByText('Note finalized');
    expect(bodiesOf(server, 'PATCH /clinical-docs/*')).toEqual([{ content: 'Feet examined.', finalized: true }]);
  });

  test('adopting the brief keeps the note that was typed', async () => {
    const server = await open('con-6');
    await press('✍️ Write Clinical Note');
    type('Clinical note', 'Feet examined.');
    await press('✨ Adopt All Brief & Plan to Note');
    await screen.findByText('Clinical note & diagnosis saved');
    expect(bodiesOf(server, SAVE)).toEqual([
      {
        diagnosis: 'Poorly controlled type 2 diabetes',
        notes: expect.stringMatching(/^Feet examined\.\n\nSUBJECTIVE/),
      },
    ]);
  });

  test.each([
    ['Seen by Dr Eze.', 'Seen by Dr Eze.', 'Finalized'],
    [undefined, 'Feet examined.', 'Not saved'],
  ])('locked meanwhile with the note %s, it shows "%s" as %s', async (notes, shown, standing) => {
    const server = await open('con-6');
    await press('✍️ Write Clinical Note');
    type('Clinical note', 'Feet examined.');
    await act(async () => router.push('/notification-settings'));
    Object.assign(visitOf(server.world, 'con-6'), { locked: true, notes });
    await act(async () => router.back());
    await screen.findByText(standing);
    screen.getByText(shown);
  });

  test('a locked record takes only an addendum', async () => {
    const server = new StandIn();
    visitOf(server.world, 'con-6').locked = true;
    await open('con-6', { server });
    expect(screen.getByLabelText('Diagnosis')).toBeDisabled();
    expect(screen.queryByRole('button', { name: /Save Diagnosis|Adopt All|SOAP note/ })).toBeNull();
    await press(/^AI Co-Pilot with/);
    expect(screen.queryByRole('button', { name: /Set as Diagnosis|Accept Plan/ })).toBeNull();
    await press('Close');
    await pass(0.5);

    await openAddendum();
    await press('Save Addendum');
    await screen.findAllByText('Enter addendum text');
    type('Enter addendum note…', ' Called her back. ');
    await press('Save Addendum');
    await screen.findByText('Called her back.');
  });
});

describe('the co-pilot', () => {
  test('a chip can be undone for five seconds', async () => {
    await open('con-6');
    type('Diagnosis', 'Mine');
    await press('+ Set Dx: Poorly controlled type 2 diabetes');
    expect(screen.getByLabelText('Diagnosis')).toHaveDisplayValue('Poorly controlled type 2 diabetes');
    await pass(2);
    await press('Undo (3s)');
    expect(screen.getByLabelText('Diagnosis')).toHaveDisplayValue('Mine');

    await press(/^\+ Set Dx/);
    await pass(5);
    expect(screen.queryByText(/Undo/)).toBeNull();
  });

  test('neither a diagnosis nor a plan is called adopted when it was not stored', async () => {
    const server = await open('con-6');
    server.answer(SAVE, new Refusal(409, 'Held by another doctor'));
    server.answer('POST /consultations/:id/accept-draft', new Refusal(500, 'Down'));
    await press(/^AI Co-Pilot with/);
    await press(/^\+ Set as Diagnosis: Poorly/);
    await pass(0.1);
    screen.getByText('Held by another doctor');

    await press('✨ Accept Plan & Pre-fill Rx');
    await pass(0.1);
    expect(screen.queryByText(/Rx staged/)).toBeNull();
    expect(bodiesOf(server, SAVE)[1]?.notes).toMatch(/^PLAN\nInvestigations:\n• HbA1c/);
    screen.getByDisplayValue('Metformin');
  });

  test('what is typed while a plan is on its way outlives its failure', async () => {
    const server = await open('con-6');
    const answer = hold(server, 'POST /consultations/:id/accept-draft');
    await press('✨ Accept Plan & Pre-fill Rx');
    type('Diagnosis', 'Diabetic foot');
    type('Clinical note', 'PLAN\nDress the ulcer.');
    await answer(new Refusal(500, 'Down'));
    expect(bodiesOf(server, SAVE)).toEqual([{ diagnosis: 'Diabetic foot', notes: 'PLAN\nDress the ulcer.' }]);
  });

  test('without vitals of its own it goes by the latest of the record', async () => {
    const server = new StandIn();
    visitOf(server.world, 'con-9').vitals = undefined;
    server.answer('GET /consultations/:id/patient-summary', { recentVitals: [{ bp: '118/76' }, { bp: '190/115' }] });
    await open('con-9', { as: 'nurse', server });
    screen.getByRole('button', { name: '+ Flag Abnormal BP (190/115)' });
    await press(/^AI Co-Pilot with/);
    screen.getByText(/Bedside vitals indicate an abnormal/);
  });
});

describe('the chat', () => {
  const FIELD = 'Message patient…';
  const READ = 'PATCH /consultations/:id/messages/read';

  test('a message shows at once; one that fails comes back above what was typed since', async () => {
    const server = await open('con-6');
    await showTab('Chat');
    type(FIELD, 'Any thirst?');
    await press('Send message');
    await pass(0.1);
    expect(screen.getAllByText('Any thirst?')).toHaveLength(1);
    expect(screen.queryByText('Sending…')).toBeNull();

    const answer = hold(server, 'POST /consultations/:id/messages');
    type(FIELD, 'Any pain?');
    await press('Send message');
    screen.getByText('Sending…');
    type(FIELD, 'Or blurred sight?');
    await answer(new Refusal(500, 'Down'));
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('Any pain?\nOr blurred sight?');
    expect(screen.queryByText('Sending…')).toBeNull();
  });

  test('a message that says the same again shows that it is under way', async () => {
    const server = await open('con-6');
    await showTab('Chat');
    type(FIELD, 'Yes');
    await press('Send message');
    await pass(0.5);
    const letGo = server.hold('POST /consultations/:id/messages');
    type(FIELD, 'Yes');
    await press('Send message');
    screen.getByText('Sending…');
    await act(async () => letGo());
    await pass(0.5);
    expect(screen.queryByText('Sending…')).toBeNull();
    expect(screen.getAllByText('Yes')).toHaveLength(2);
  });

  test('what is typed, or fails to go, outlives a look at another tab', async () => {
    const server = await open('con-6');
    const answer = hold(server, 'POST /consultations/:id/messages');
    await showTab('Chat');
    type(FIELD, 'Any pain?');
    await press('Send message');
    type(FIELD, 'Or blurred sight?');
    await showTab('Orders');
    await answer(new Refusal(500, 'Down'));
    await showTab('Chat');
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('Any pain?\nOr blurred sight?');
  });

  test('a message that was sent does not come back, whoever is looking', async () => {
    const server = await open('con-6');
    const letGo = server.hold('POST /consultations/:id/messages');
    await showTab('Chat');
    type(FIELD, 'Take two tablets now');
    await press('Send message');
    await showTab('Orders');
    await act(async () => letGo());
    await showTab('Chat');
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('');
  });

  test('a message without an answer waits in the field until the thread shows that it has arrived', async () => {
    const server = await open('con-6');
    await showTab('Chat');
    type(FIELD, 'Take two tablets now');
    const answerChat = server.lose('GET /consultations/:id/messages');
    server.lose('POST /consultations/:id/messages');
    await press('Send message');
    await pass(1);
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('Take two tablets now');
    type(FIELD, 'Take two tablets now And rest');
    await act(async () => answerChat());
    await pass(30);
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('And rest');
  });

  test('a message that never left waits in the field, though the thread, once it is read, says the same', async () => {
    const server = new StandIn();
    const letGo = server.hold('GET /consultations/:id/messages');
    await open('con-6', { server });
    await showTab('Chat');
    const message = String(chat(server.world).find(({ senderRole }) => senderRole === 'doctor')?.message);
    type(FIELD, message);
    server.isAway = true;
    await press('Send message');
    await pass(1);
    server.isAway = false;
    await act(async () => letGo());
    await pass(10);
    screen.getByText(message);
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue(message);
  });

  test("a nurse's message that did not arrive waits in the field, though the doctor writes the same", async () => {
    const server = await open('con-6', { as: 'nurse' });
    await showTab('Chat');
    type(FIELD, 'Yes');
    server.isAway = true;
    await press('Send message');
    await pass(1);
    server.isAway = false;
    const doctors = chat(server.world).find(({ senderRole }) => senderRole === 'doctor')!;
    chat(server.world).push({ ...doctors, id: 'new', message: 'Yes' });
    await pass(30);
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('Yes');
  });

  test('a message that comes under another screen is not marked as read', async () => {
    const server = await open('con-6');
    await showTab('Chat');
    await pass(0.1);
    const before = server.requests(READ).length;
    await act(async () => router.push('/notification-settings'));
    chat(server.world).push({ ...chat(server.world)[0]!, id: 'new', message: 'I feel faint', read: false });
    await pass(30);
    expect(server.requests(READ)).toHaveLength(before);
    await act(async () => router.back());
    await pass(15);
    expect(server.requests(READ)).toHaveLength(before + 1);
  });

  test.each([
    ['doctor', 1],
    ['nurse', 0],
  ])('the %s sends %i receipts, even to a server that marks nothing', async (as, receipts) => {
    const server = new StandIn();
    server.answer(READ, {});
    await open('con-6', { as, server });
    await showTab('Chat');
    await screen.findByText(/I began again on Sunday/);
    await pass(11);
    expect(server.requests(READ)).toHaveLength(receipts);
  });

  test.each([
    ['con-6', 'pro-chat-paused-banner'],
    ['con-8', 'pro-chat-closed-banner'],
  ])('with its channel paused %s shows %s', async (id, banner) => {
    const server = new StandIn();
    visitOf(server.world, id).careChannels = { clinical: { status: 'paused' } };
    await open(id, { server });
    await showTab('Chat');
    screen.getByTestId(banner);
    expect(screen.queryByLabelText(FIELD)).toBeNull();
  });
});

test('a nurse escalates, and completes the history with what the chips wrote', async () => {
  const server = new StandIn();
  server.answer('GET /consultations/:id/patient-summary', { allergies: 'Penicillin' });
  server.answer('GET /ai-intake/:id/brief', { brief: { allergies: ['No known allergies'] } });
  await open('con-9', { as: 'nurse', server });
  expect(screen.queryByRole('tab', { name: 'Orders' })).toBeNull();
  expect(screen.queryByRole('button', { name: /^Video|Complete consultation|Claim/ })).toBeNull();
  const letGo = server.hold('POST /consultations/:id/escalate');
  await press(/^\+ Suggest Escalation/);
  await press(/^Undo/);
  expect(screen.queryByText(/scalation requested/)).toBeNull();
  await pass(15);
  await screen.findByText("No answer came: don't rely on it. Call the doctor directly.");
  await act(async () => letGo());
  await press(/^\+ Suggest Escalation/);
  await screen.findByText('Escalation recorded — facility doctors have been alerted');

  await press('Complete Walk-In Nurse Hx Intake');
  expect(screen.getByLabelText('Drug allergies')).toHaveDisplayValue('Penicillin');
  await press('Complete Hx Intake');
  await screen.findAllByText(/^Enter red flags screened/);
  await press('Confirm: No red flags reported');
  await press('anythingElseForDoctor');
  await press('Complete Hx Intake');

  await screen.findByText('Hx Complete');
  expect(bodiesOf(server, 'POST /ai-intake/con-9/nurse-complete')).toEqual([
    expect.objectContaining({
      chiefComplaint: visitOf(server.world, 'con-9').reason,
      triagePriority: 'routine',
      redFlags: ['No red flags reported'],
      missingDomains: ['anythingElseForDoctor'],
      notes: expect.stringMatching(/scalation requested/),
    }),
  ]);
});
