import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { HX_DOMAINS } from '@/components/consult/history/nurseHx';

import { Refusal } from '../../../../dev/server/api';
import { ONE_TIME_CODE } from '../../../../dev/server/people';
import { addPatient, patientOf } from '../../../../dev/server/records/patients';
import { addVisit, changeVisit, visitOf, visits } from '../../../../dev/server/records/visits';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';

const HISTORY = 'POST /ai-intake/con-9/nurse-complete';
const SEND = 'POST /ai-intake/walk-ins/con-9/send';

describe('the board', () => {
  it('registers a newcomer and opens their triage; the owner of an account is sent to be verified', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    type('Patient name', ' Kola 100% ');
    type('Age', '41');
    type('Phone (optional)', '080+35');
    await press('Register patient');
    await screen.findByText('⚠️ Please fix the phone number before registering');
    type('Phone (optional)', '(0803) 555-0101');
    await press('Register patient');
    await screen.findByRole('button', { name: 'Verify in Care Station' });

    type('Phone (optional)', '');
    expect(screen.queryByText('Verify in Care Station')).toBeNull();
    await press('Register patient');
    await screen.findByRole('heading', { name: 'Kola 100%' });
    expect(server.requests('POST /ai-intake/walk-ins').at(-1)?.body).toEqual({
      patientName: 'Kola 100%',
      age: 41,
      triageCategory: 'routine',
      startAiIntake: true,
    });
  });

  it('hands a returning emergency over to the station as one, and nothing of them to the next newcomer', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    const known = {
      'Patient name': 'Chinedu Okeke',
      'Phone (optional)': '08035550101',
      'Chief complaint': 'Chest pain',
    };
    Object.entries(known).forEach((field) => type(...field));
    await tap('Emergency', 'tab');
    await press('Register patient');
    await press('Verify in Care Station');
    await press('Look Up / Link Patient Account');
    fireEvent.changeText(await screen.findByLabelText('SMS OTP Code'), ONE_TIME_CODE);
    await press('Verify & Open Patient Session');
    await screen.findByText(/^Matched returning patient/);
    const visit = { patientId: 'pat-1', triageCategory: 'emergency', chiefComplaint: 'Chest pain' };
    expect(server.requests('POST /ai-intake/walk-ins').at(-1)?.body).toMatchObject(visit);
    await act(async () => router.back());
    await press('Register walk-in patient');
    expect(valueOf('Chief complaint')).toBe('');
  });

  it('says whose registration was closed when it opens again, and drops it for another patient', async () => {
    await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    type('Patient name', 'Ada Obi');
    type('Chief complaint', 'Bleeding');
    await press('Cancel');
    await press('Register walk-in patient');
    screen.getByText('The registration of Ada Obi was begun before');
    await press('Another patient');
    expect([valueOf('Patient name'), valueOf('Chief complaint')]).toEqual(['', '']);
  });

  it('registers the next newcomer while the board is slow to reload', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await screen.findAllByText(/^Close — patient left/);
    for (const name of ['Kola', 'Ada']) {
      await press('Register walk-in patient');
      type('Patient name', name);
      server.hold('GET /ai-intake/walk-ins');
      await press('Register patient');
      await screen.findByRole('heading', { name });
      await act(async () => router.back());
    }
    expect(server.requests('POST /ai-intake/walk-ins')).toHaveLength(2);
  });

  it('holds nobody at the form of a newcomer who is still being registered', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    type('Patient name', 'Kola');
    const letGo = server.hold('POST /ai-intake/walk-ins');
    await press('Register patient');
    await press('Cancel');
    expect(screen.queryByText('Triage category')).toBeNull();
    await act(async () => letGo());
    await screen.findByRole('heading', { name: 'Kola' });
  });

  it('leaves nothing of a newcomer whose registration got no answer, but arrived, for the next', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    type('Patient name', 'Kola');
    type('Phone (optional)', '08035559999');
    server.lose('POST /ai-intake/walk-ins');
    await press('Register patient');
    await screen.findByText('⚠️ Kola is on the board: the registration had arrived.');
    expect([valueOf('Patient name'), valueOf('Phone (optional)')]).toEqual(['', '']);
  });

  it('takes no namesake for a newcomer without an answer, and asks who is registered next', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    const CREATE = 'POST /ai-intake/walk-ins';
    await press('Register walk-in patient');
    type('Patient name', 'Unknown');
    type('Age', 'six');
    await press('Register patient');
    expect(server.requests(CREATE)).toEqual([]);
    type('Age', '6/12');
    server.isAway = true;
    await press('Register patient');
    await screen.findByText(/^⚠️ No answer/);
    const { patientId } = addPatient(server.world, { firstName: 'Unknown', lastName: '', age: 40 });
    addVisit(server.world, { patientId, status: 'intake', walkInCode: 'A77' });
    server.isAway = false;
    await pass(60);

    type('Chief complaint', 'Fits');
    await tap('Urgent', 'tab');
    server.answer('GET /ai-intake/walk-ins', new Refusal(500, 'Down'));
    const mend = server.lose(CREATE);
    await press('Send again');
    await pass(150);
    mend();
    await press('Send again');
    await screen.findByText(/^Registered as it was sent first, without triage/);
    expect(address()).toMatch(/complaint=Fits/);

    await act(async () => router.back());
    await press('Register walk-in patient');
    type('Patient name', 'Unknown');
    const mendAgain = server.lose(CREATE);
    await press('Register patient');
    await press('Another patient');
    mendAgain();
    type('Patient name', 'Unknown');
    await press('Register patient');
    await screen.findByRole('heading', { name: 'Unknown' });
    const asked = server.requests(CREATE).map(({ body, headers }) => [body.age, headers['idempotency-key']]);
    expect(asked.map(([age]) => age)).toEqual([0.5, 0.5, undefined, undefined]);
    expect(new Set(asked.map(([, key]) => key)).size).toBe(3);
  });

  it('hides a closed walk-in that the server still lists, and closes none that is sent or has no id', async () => {
    const server = new StandIn();
    const rows = [{ id: 'con-9', name: 'Tobi' }, { id: 'con-2', status: 'SENT_TO_DOCTOR' }, { name: 'Lost' }];
    server.answer('GET /ai-intake/walk-ins', rows);
    await openScreen('/walkins', { as: 'nurse', server });
    expect(await screen.findByRole('button', { name: /cannot close/ })).toBeDisabled();
    expect(screen.getByRole('button', { name: 'Close walk-in for Lost, patient left' })).toBeDisabled();

    await press('Close walk-in for Tobi, patient left');
    type('Reason (required)', ' Left ');
    await press('Close walk-in');
    await screen.findByText('Walk-in closed');
    expect(server.requests('DELETE /ai-intake/walk-ins/con-9')[0]?.body).toEqual({ reason: 'Left' });
    expect(screen.queryByText('Tobi')).toBeNull();
  });
});

describe('triage', () => {
  async function recordVitals(server = new StandIn(), triage = 'routine') {
    await openScreen(`/walkin/con-9?name=Tobi&triage=${triage}`, { as: 'nurse', server });
    await press('Insert slash separator between systolic and diastolic');
    expect(valueOf('Blood pressure')).toBe('');
    type('Blood pressure', '100/60');
    Object.entries({ Temperature: '38,4', 'Heart rate': '96', 'SpO₂': '97' }).forEach((field) => type(...field));
    await press('Record vitals & tests');
    await screen.findByText('All five vitals are required');
    type('Weight', '21');
    await press('Record vitals & tests');
    await screen.findByText('Vitals recorded');
    return server;
  }
  async function send() {
    if (!screen.queryByText('Confirm & send')) await press('Send to doctor');
    await press('Confirm & send');
  }

  it('sends nobody on without a history that the server accepts', async () => {
    const server = await recordVitals();
    const [vitals] = server.requests('POST /ai-intake/walk-ins/con-9/vitals');
    expect(vitals?.body).toEqual({ bp: '100/60', temp: 38.4, hr: 96, spo2: 97, weight: 21 });
    await send();
    await screen.findByText(/^Complete full AI intake in Care Station/);

    await press(/Clinical History/);
    type('Allergies', 'Peanuts,, Latex');
    await send();
    await screen.findByText('The history is not complete yet.');
    expect(server.requests(SEND)).toEqual([]);

    await press('Cancel');
    await press('Confirm: No red flags reported');
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY).at(-1)?.body).toMatchObject({
      chiefComplaint: 'Cough and fever',
      allergies: ['Peanuts', 'Latex'],
    });
    expect(address()).not.toMatch(/walkin\//);
  });

  it('saves what was typed since before the patient goes to the doctor, here or at the terminal', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/con-9/status', { isComplete: true });
    server.answer(SEND, { consultationId: 'con-9b' });
    await recordVitals(server);
    type('Blood pressure', '210/130');
    await press('🖥️ Open in Care Station Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    expect(address()).toMatch(/care-station\?.*consultationId=con-9b/);
    const writes = server.received.filter(({ path }) => /walk-ins\/con-9\/(vitals|send)/.test(path));
    expect(writes.map(({ path, body }) => [path.split('/').at(-1), body?.bp])).toEqual([
      ['vitals', '100/60'],
      ['vitals', '210/130'],
      ['send', undefined],
    ]);
  });

  it('sends an emergency at once, and keeps what could not be saved beside it', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/con-9/status', { isComplete: true });
    server.answer(SEND, {});
    await recordVitals(server, 'emergency');
    type('Heart rate', '140');
    server.hold('POST /ai-intake/walk-ins/con-9/vitals');
    await send();
    await pass(1);
    expect(server.requests(SEND)).toHaveLength(1);
    await pass(10);
    await screen.findByText('Sent to doctor queue, but the latest vitals & rapid tests failed to sync.');
    expect(screen.getByLabelText('Heart rate')).toHaveDisplayValue('140');
  });

  it('keeps a rapid test that was recorded as it was typed when the next one is read', async () => {
    const server = new StandIn();
    await recordVitals(server);
    for (const [kind, result] of [
      ['Malaria RDT', 'Positive'],
      ['HIV / serology', 'Negative'],
    ] as const) {
      await press(kind);
      type('Result (e.g. Positive / Negative)', result);
      await press('Update vitals & tests');
      await pass(0.5);
    }
    expect(visitOf(server.world, 'con-9').pointOfCareTests).toMatchObject([
      { type: 'malaria_rdt', result: 'Positive' },
      { type: 'hiv', result: 'Negative' },
    ]);
  });

  it("adds to an emergency's history that a colleague has completed meanwhile, and calls nothing in it missing", async () => {
    const server = new StandIn();
    await openScreen('/walkin/con-9?name=Tobi&triage=emergency', { as: 'nurse', server });
    await press(/Clinical History/);
    type('Red flags screened', 'Chest pain');
    const visit = visitOf(server.world, 'con-9');
    changeVisit(visit, { intakeCompleted: true, brief: { ...visit.brief, allergies: ['Penicillin'] } });
    await send();
    await screen.findByText('Sent to doctor queue');
    const [history] = server.requests(HISTORY);
    expect(history?.body).toMatchObject({
      chiefComplaint: 'Cough and fever',
      allergies: ['Penicillin'],
      redFlags: ['Chest pain'],
      triagePriority: 'emergency',
    });
    expect(history?.body.missingDomains).toBeUndefined();
  });

  it.each([{ isComplete: false }, new Refusal(500, 'Down')])(
    "adds to an emergency's allergies, too, whatever nobody has asked them (the interview: %j)",
    async (status) => {
      const server = new StandIn();
      const visit = visitOf(server.world, 'con-9');
      changeVisit(visit, { triageCategory: 'emergency', brief: { ...visit.brief, allergies: ['Penicillin'] } });
      server.answer('GET /ai-intake/con-9/status', status);
      await openScreen('/walkin/con-9?name=Tobi&triage=emergency', { as: 'nurse', server });
      await press(/Clinical History/);
      type('Allergies', 'Latex');
      await send();
      await screen.findByText('Sent to doctor queue');
      expect(visit.brief).toMatchObject({ allergies: ['Penicillin', 'Latex'] });
    },
  );

  it.each([
    ['emergency', true, 'Penicillin'],
    ['emergency', false, 'Latex'],
    ['routine', true, 'Latex'],
  ])(
    'leaves the allergies of %s patients as they were told elsewhere, while they cannot be read (interview finished: %s), until asked again: %s',
    async (triageCategory, intakeCompleted, afterwards) => {
      const server = new StandIn();
      const visit = visitOf(server.world, 'con-9');
      const brief = { ...visit.brief, allergies: ['Penicillin'] };
      changeVisit(visit, { triageCategory, intakeCompleted, brief });
      server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
      await openScreen(`/walkin/con-9?name=Tobi&status=vitals_recorded&triage=${triageCategory}`, {
        as: 'nurse',
        server,
      });
      await press(/Clinical History/);
      type('Allergies', 'Latex');
      await press('Confirm: No red flags reported');
      await send();
      await screen.findByText(/^Sent to doctor queue, but clinical Hx notes .* could not be read\./);
      expect([visit.status, visit.brief, valueOf('Allergies')]).toEqual(['waiting', brief, 'Latex']);
      await press('Send to doctor');
      await pass(1);
      expect(visit.brief).toMatchObject({ allergies: [afterwards] });
    },
  );

  it('says why a history can not be saved without which nobody is sent, and goes on with the typed one when asked', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('Confirm: No red flags reported');
    await send();
    await screen.findByText(/^What is recorded of their history could not be read. The next try/);
    const { status } = visitOf(server.world, 'con-9');
    expect([server.requests(HISTORY), status]).toEqual([[], 'intake']);

    // By then the patient may have told more on their own phone.
    await pass(3600);
    await send();
    await screen.findByText(/^What is recorded of their history could not be read. The next try/);
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY).map(({ body }) => body.allergies)).toEqual([['Latex']]);
  });

  it("takes no history for saved that an emergency went without, and keeps sending what didn't arrive", async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    await openScreen('/walkin/con-9?name=Tobi&triage=emergency', { as: 'nurse', server });
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await send();
    await screen.findByText(/^Sent to doctor queue, but clinical Hx notes .* could not be read\./);
    server.answer('GET /ai-intake/:id/brief', {});
    const mend = server.lose(HISTORY);
    await press('Send to doctor');
    await pass(1);
    mend();
    await press('Send to doctor');
    await screen.findByText('Sent to doctor queue');
    const sent = server.requests(HISTORY).map(({ body }) => body.allergies);
    expect(sent).toEqual([undefined, ['Latex'], ['Latex']]);
  });

  it('calls nothing missing of an emergency that was told after they were sent', async () => {
    const server = await openScreen('/walkin/con-9?name=Tobi&triage=emergency', { as: 'nurse' });
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('🖥️ Open in Care Station Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    act(() => router.back());
    type('Red flags screened', 'Chest pain');
    await press('Send to doctor');
    await pass(1);
    const [first, second] = server.requests(HISTORY).map(({ body }) => body.missingDomains);
    expect([first, second]).toEqual([
      expect.arrayContaining(['redFlagsScreened', 'medications']),
      expect.not.arrayContaining(['redFlagsScreened']),
    ]);
    expect(second).toContain('medications');
  });

  it('sends a patient of whom there is no consultation yet, under the complaint that they came with', async () => {
    const server = new StandIn();
    server.answer('GET /consultations/:id', new Refusal(404, 'There is none'));
    server.answer('GET /consultations/:id/patient-summary', new Refusal(404, 'There is none'));
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded&complaint=Vomiting blood', {
      as: 'nurse',
      server,
    });
    await press(/Clinical History/);
    type('Chief complaint *', '');
    await press('Confirm: No red flags reported');
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY)[0]?.body.chiefComplaint).toBe('Vomiting blood');
  });

  it('holds no patient up for long to see what one vital sign would replace', async () => {
    const server = new StandIn();
    const visit = changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    server.hold('GET /consultations/:id');
    await openScreen('/walkin/con-9?name=Tobi', { as: 'nurse', server });
    type('Temperature', '39.4');
    await press('🖥️ Open in Care Station Terminal');
    await pass(9);
    expect([visit.status, server.requests('POST /ai-intake/walk-ins/con-9/vitals')]).toEqual(['waiting', []]);
  });

  it.each([
    ['a colleague has recorded all five', {}],
    ['nobody can read what is recorded', new Refusal(500, 'Down')],
  ])('keeps each rapid test beside a single vital sign, where %s', async (_, brief) => {
    const server = new StandIn();
    const vitals = { bloodPressure: '118/76', temperature: 38, heartRate: 102, oxygenSaturation: 96, weight: 61 };
    const visit = changeVisit(visitOf(server.world, 'con-9'), { vitals, intakeCompleted: true });
    server.answer('GET /ai-intake/:id/brief', brief);
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    type('Temperature', '39.4');
    type('Result (e.g. Positive / Negative)', 'Positive');
    await send();
    await pass(1);
    await press('HIV / serology');
    type('Result (e.g. Positive / Negative)', 'Negative');
    await press('Send to doctor');
    await pass(1);
    expect([visit.vitals, visit.pointOfCareTests]).toMatchObject([vitals, [{ type: 'malaria_rdt' }, { type: 'hiv' }]]);
  });

  it('sends a patient on who has finished the interview on their own phone', async () => {
    const server = await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse' });
    await press('📱 Generate Phone Handoff Code');
    changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY)).toEqual([]);
  });

  it('leaves it to the server while nobody knows whether the interview is finished', async () => {
    const server = new StandIn();
    changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    server.hold('GET /ai-intake/con-9/status');
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    await send();
    await screen.findByText('Sent to doctor queue');
  });

  it('adds to what the patient has told on their own phone since the form was begun', async () => {
    const server = new StandIn();
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('📱 Generate Phone Handoff Code');
    await screen.findByText('Patient Phone Handoff Code');
    const visit = visitOf(server.world, 'con-9');
    const hpi = 'Crushing pain since noon, worse on the stairs';
    const brief = { ...visit.brief, hpi, allergies: ['Penicillin'], redFlags: ['Fainted'] };
    changeVisit(visit, { intakeCompleted: true, brief });
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(visit.brief).toMatchObject({ hpi: `${hpi}. Severity: moderate`, allergies: ['Penicillin', 'Latex'] });
  });

  it.each([
    ['whom nobody has interviewed', 'GET /ai-intake/:id/brief', 404, ''],
    ['whose summary is closed to the nurse', 'GET /consultations/:id/patient-summary', 403, 'Crushing pain. '],
  ])('adds to what is known of a patient %s', async (_, closed, status, story) => {
    const server = new StandIn();
    const visit = visitOf(server.world, 'con-9');
    patientOf(server.world, visit.patientId).allergies.push('Penicillin');
    changeVisit(visit, { brief: { hpi: 'Crushing pain', allergies: ['Penicillin'] } });
    server.answer(closed, new Refusal(status, 'Not for you'));
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('Confirm: No red flags reported');
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY)[0]?.body).toMatchObject({
      historyOfPresentIllness: `${story}Severity: moderate`,
      allergies: ['Penicillin', 'Latex'],
    });
  });

  it.each([true, false])(
    'gives an emergency a history only where the server wants one, and waits for no measurement (taken since: %s)',
    async (isComplete) => {
      const server = new StandIn();
      await openScreen('/walkin/con-9?name=Tobi&triage=emergency', { as: 'nurse', server });
      await pass(1);
      // On the patient's own phone.
      const brief = { hpi: 'Fainted twice' };
      const visit = changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: isComplete, brief });
      type('Blood pressure', '80/40');
      server.hold('POST /ai-intake/walk-ins/con-9/vitals');
      await send();
      await pass(1);
      expect(visit).toMatchObject({ status: 'waiting', brief: { hpi: expect.stringMatching(/^Fainted twice/) } });
      const missing = server.requests(HISTORY).map(({ body }) => body.missingDomains);
      expect(missing).toEqual(isComplete ? [] : [[...HX_DOMAINS]]);
    },
  );

  it('opens the terminal for who is with the doctor already, whatever is known of their history', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/con-9/status', new Refusal(500, 'Down'));
    await openScreen('/walkin/con-9?name=Tobi&status=sent_to_doctor', { as: 'nurse', server });
    expect(screen.getByRole('button', { name: 'Send to doctor' })).toBeEnabled();
    await press('🖥️ Open in Care Station Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    expect(server.requests(SEND)).toEqual([]);
  });

  it('registers and sends an emergency who can prove no account, with nothing measured but a pressure', async () => {
    const server = await openScreen('/walkins', { as: 'nurse' });
    await press('Register walk-in patient');
    type('Patient name', 'Unknown');
    type('Chief complaint', 'Vomiting blood');
    type('Phone (optional)', '08035550101');
    await tap('Emergency', 'tab');
    await press('Register patient');
    await press('Emergency: register now, without the phone');
    fireEvent.changeText(await screen.findByLabelText('Blood pressure'), '80/40');
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(visits(server.world).at(-1)).toMatchObject({
      status: 'waiting',
      reason: 'Vomiting blood',
      vitals: { bloodPressure: '80/40' },
    });
  });

  it('sends a patient whom a colleague has measured, without another measurement', async () => {
    const server = new StandIn();
    // Whatever the server calls it.
    changeVisit(visitOf(server.world, 'con-9'), { walkInStatus: 'ready_for_doctor', intakeCompleted: true });
    await openScreen('/walkins', { as: 'nurse', server });
    await press(/^Tobi Adewale/);
    await pass(1);
    // For somebody else.
    for (const weight of ['7', '']) type('Weight', weight);
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests('POST /ai-intake/walk-ins/con-9/vitals')).toEqual([]);
  });

  it.each(['as it is recorded', 'not there yet'])(
    'leaves the recorded vitals whole where one was taken anew, and says that it has yet to be saved (the consultation: %s)',
    async (consultation) => {
      const server = new StandIn();
      const recorded = { bloodPressure: '118/76', temperature: 38, heartRate: 102, oxygenSaturation: 96, weight: 61 };
      const visit = changeVisit(visitOf(server.world, 'con-9'), { vitals: recorded, intakeCompleted: true });
      if (consultation === 'not there yet') server.answer('GET /consultations/:id', new Refusal(404, 'There is none'));
      await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
      type('Temperature', '39.4');
      await send();
      await screen.findByText(/^Sent to doctor queue, but the latest vitals .* All five vitals are required\.$/);
      expect([visit.vitals, valueOf('Temperature')]).toEqual([recorded, '39.4']);
    },
  );

  it('leaves them whole at the care station, too, while there is no consultation yet', async () => {
    const server = new StandIn();
    const vitals = { bloodPressure: '118/76', temperature: 38, heartRate: 102, oxygenSaturation: 96, weight: 61 };
    const visit = changeVisit(visitOf(server.world, 'con-9'), { vitals, intakeCompleted: true });
    server.answer('GET /consultations/:id', new Refusal(404, 'There is none'));
    await openScreen('/walkin/con-9?name=Tobi&status=vitals_recorded', { as: 'nurse', server });
    await press(/Clinical History/);
    await press('🤖 Complete AI Intake in Care Station');
    await tap('📋 Structured Hx', 'tab');
    type('Temperature', '39.4');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Tobi sent to doctor queue\. Not saved: vitals/);
    expect(visit.vitals).toEqual(vitals);
  });

  it('says once why nothing is saved any more of a visit that has been closed', async () => {
    const server = new StandIn();
    const visit = changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await recordVitals(server);
    await press('🖥️ Open in Care Station Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    act(() => router.back());
    changeVisit(visit, { status: 'completed' });
    type('Temperature', '39.4');
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('Send to doctor');
    await screen.findByText(/ failed to sync\. This walk-in has been closed meanwhile\.$/);
  });

  it('adds one vital sign to another, where no colleague has taken any, whatever else cannot be read', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    const visit = changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await openScreen('/walkin/con-9?name=Tobi', { as: 'nurse', server });
    type('Blood pressure', '150/90');
    await press('🖥️ Open in Care Station Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    act(() => router.back());
    type('Temperature', '39.4');
    await press('Send to doctor');
    await waitFor(() => expect(visit.vitals).toMatchObject({ bloodPressure: '150/90', temperature: 39.4 }));
  });

  it('keeps a patient whom nobody has measured from the doctor, however far the interview has got', async () => {
    const server = new StandIn();
    changeVisit(visitOf(server.world, 'con-9'), { walkInStatus: 'intake_in_progress', intakeCompleted: true });
    await openScreen('/walkins', { as: 'nurse', server });
    await press(/^Tobi Adewale/);
    expect(await screen.findByRole('button', { name: 'Send to doctor' })).toBeDisabled();
  });

  it('leaves the complaint as it was registered, and sends a note alone along with the patient', async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/con-9/status', { isComplete: true, completeness: { missing: ['allergies'] } });
    server.answer(SEND, {});
    await recordVitals(server, 'routine&complaint=Vomiting blood');
    await press(/Clinical History/);
    type('Staff observations / Nurse triage notes', 'Pale');
    await act(async () => router.push('/care-connect'));
    await act(async () => router.dismissTo('/(tabs)'));
    await act(async () => router.push('/walkin/con-9?name=Tobi&complaint=Vomiting blood'));
    await send();
    await screen.findByText('Sent to doctor queue');
    expect(server.requests(HISTORY)).toEqual([]);
    expect(server.requests(SEND)[0]?.body).toEqual({ staffObservations: 'Pale' });
  });

  it("keeps the nurse's marks over the server's, and tells of a history that didn't arrive", async () => {
    const server = new StandIn();
    server.answer('GET /ai-intake/con-9/status', { completeness: { missing: ['allergies', 'hpi.onset'] } });
    server.answer(HISTORY, new Refusal(500, 'Down'));
    server.answer(SEND, {});
    await recordVitals(server);
    await press(/Clinical History/);
    await press('✓ Missing: allergies');
    await press('Mark missing: familyHistory');
    await act(async () => router.push('/care-connect'));
    await act(async () => router.back());
    await waitFor(() => expect(server.requests('GET /ai-intake/con-9/status')).toHaveLength(2));

    await send();
    await screen.findByText('Sent to doctor queue, but clinical Hx notes failed to sync.');
    expect(server.requests(HISTORY)[0]?.body.missingDomains).toEqual(['hpi.onset', 'familyHistory']);
    expect(address()).toMatch(/walkin\/con-9/);
    server.answer(HISTORY, {});
    await press('Send to doctor');
    await waitFor(() => expect(address()).not.toMatch(/walkin\//));
    expect(server.requests(SEND)).toHaveLength(1);
  });
});
