import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useCareStationStore } from '@/core/api/careStation';
import { bleSensorManager } from '@/core/ble/BleSensorManager';
import { useAuthStore } from '@/core/session/authStore';
import { isKioskLocked } from '@/core/session/kioskLock';
import { alarmControls } from '@/platform/alarm.web';
import { bluetoothControls as radio } from '@/platform/bluetooth.web';
import * as hardwareBack from '@/platform/hardwareBack';
import { imagePicker } from '@/platform/imagePicker';
import { devicePush } from '@/platform/push';
import { deviceStorage } from '@/platform/storage';

import { Refusal } from '../../../../dev/server/api';
import { ONE_TIME_CODE, PASSWORD } from '../../../../dev/server/people';
import { addRapidTestOrder } from '../../../../dev/server/records/rapidTests';
import { stations, stationTokenOf, STEP_IN_PIN } from '../../../../dev/server/records/stations';
import { changeVisit, visitOf, visits } from '../../../../dev/server/records/visits';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, openScreen, pass, press, targetOfLink, type, valueOf } from '../../../../dev/test/app';
import { PHOTO, playCamera } from '../../../../dev/test/camera';
import { tap, tapOneOf } from '../../../../dev/test/sheet';

const CHAT = 'POST /ai-intake/walk-ins/:id/chat';
const VITALS = 'POST /ai-intake/walk-ins/:id/vitals';
const SEND = 'POST /ai-intake/walk-ins/:id/send';
const CREATE = 'POST /ai-intake/walk-ins';
const FACE_PHOTO = 'POST /ai-intake/care-station/patients/:id/face-photo';
const KIOSK = 'Quenmara Care Station Kiosk';
const ASSISTED = 'Care Station & Outpost';
const STATION_TOKEN = stationTokenOf({ stationId: 'station-1' });

const fill = async (label: string, text: string) => fireEvent.changeText(await screen.findByLabelText(label), text);

/** From now on the route answers only when the test says so. */
function hold(server: StandIn, route: string) {
  let release = (_: unknown) => {};
  server.answer(route, () => new Promise((done) => (release = done)));
  return (answer: unknown) => act(async () => release(answer));
}

async function serve(phone: string, name: string, answer?: string) {
  await fill('Patient Phone Number *', phone);
  type('Patient Name (optional if existing)', name);
  await press(/Look Up \/ Link|Re-Link/);
  if (answer) await press(answer);
  await screen.findByText(`Created & linked account for ${name}`);
}

afterEach(() => act(() => useCareStationStore.getState().clearStation()));

async function typeHistory(complaint: string) {
  await tap('📋 Structured Hx', 'tab');
  const vitals = { 'Blood pressure': '120/80', Temperature: '37', 'Heart rate': '72', 'SpO₂': '98', Weight: '70' };
  Object.entries({ ...vitals, 'Presenting Complaint *': complaint }).forEach((field) => type(...field));
  await press('Confirm: No red flags reported');
  await press('Confirm: Nothing else reported');
}

/** Saves a history that names no complaint of its own, and gives what the server got. */
async function saveHistory(server: StandIn) {
  await tap('📋 Structured Hx', 'tab');
  type('Presenting Complaint *', '');
  await press('Confirm: No red flags reported');
  await press('Confirm: Nothing else reported');
  await press('Save Vitals & Complete Hx Intake');
  await screen.findByText(/100% complete/);
  return server.requests('POST /ai-intake/:id/nurse-complete')[0];
}

describe('on a staff phone', () => {
  async function launchKiosk(pin: string) {
    await press('Launch Kiosk Mode');
    type('4-Digit Staff Exit PIN', pin);
    await press('Lock & Launch Kiosk Mode');
  }
  async function unlock(pin: string) {
    await fill('4-Digit Staff PIN', pin);
    await press('Unlock Staff Mode');
  }

  it('takes history and vitals, sends the vitals once, and clears itself behind the patient', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await fill('Chief Complaint', 'Cough');
    await serve('08091112222', 'Kola Bamidele');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Please complete the full multi-domain/);

    await tap('📋 Structured Hx', 'tab');
    const vitals = { 'Blood pressure': '120/80', Temperature: '37', 'Heart rate': '72', 'SpO₂': '98', Weight: '7o' };
    Object.entries(vitals).forEach((field) => type(...field));
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText('Weight must be a number');
    type('Weight', '70');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText(/100% complete/);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body).toMatchObject({
      chiefComplaint: 'Cough',
      symptomDuration: 'Not specified',
      triagePriority: 'routine',
      vitals: { bp: '120/80', weight: 70 },
    });

    await press('📱 Phone Handoff (Code / QR Link)');
    await screen.findByText(/^Phone handoff code generated: /);
    expect(server.requests(VITALS)).toHaveLength(1);
    server.answer(VITALS, new Refusal(500, 'Down'));
    type('Heart rate', '80');
    await press('📱 Phone Handoff (Code / QR Link)');
    await screen.findByText(/but some saved Hx\/vitals could not be synced/);

    type('Allergies', 'Latex');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Kola Bamidele sent to doctor queue. Not saved: vitals and rapid tests\./);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[1]?.body.allergies).toEqual(['Latex']);
    expect(valueOf('Heart rate')).toBe('80');

    server.answer(VITALS, {});
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Kola Bamidele sent to doctor queue');
    expect(server.requests(VITALS).at(-1)?.body.hr).toBe(80);
    expect(server.requests(SEND)).toHaveLength(1);
    expect([valueOf('Chief Complaint'), screen.queryByText(/Phone Handoff QR/)]).toEqual(['', null]);
  });

  it('takes back what was wrong in a saved history, and has nothing to save of one that is as it was', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await fill('Chief Complaint', 'Cough');
    await serve('08091112222', 'Kola Bamidele');
    await tap('📋 Structured Hx', 'tab');
    Object.entries({ 'Red Flags / Urgent Symptoms': 'Chest pain', Allergies: 'Latex' }).forEach((field) =>
      type(...field),
    );
    await tap('Severe', 'tab');
    await press('Confirm: Nothing else reported');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText(/100% complete/);

    Object.entries({ 'Red Flags / Urgent Symptoms': '', Allergies: '' }).forEach((field) => type(...field));
    await tap('Moderate', 'tab');
    await press('Confirm: No red flags reported');
    await press('Update Hx & Vitals');
    await pass(1);
    const { redFlags, allergies, historyOfPresentIllness } =
      server.requests('POST /ai-intake/:id/nurse-complete')[1]?.body ?? {};
    expect([redFlags, allergies]).toEqual([['No red flags reported'], undefined]);
    expect(historyOfPresentIllness).toBe('Severity: moderate');

    type('Allergies', 'L');
    type('Allergies', '');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Kola Bamidele sent to doctor queue');
  });

  it('asks before a way back or another patient ends a history that staff have yet to save', async () => {
    const pressDevice = jest.spyOn(hardwareBack, 'onHardwareBack');
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');
    await press('Back');
    await press('Cancel');
    await act(async () => void expect(pressDevice.mock.lastCall?.[0]()).toBe(true));
    await screen.findByText('Leave without saving?');
    await press('Cancel');
    await fill('Patient Phone Number *', '08093334444');
    type('Patient Name (optional if existing)', 'Ada Obi');
    await press('Re-Link / Switch Patient');
    await screen.findByText(/^Staff have yet to save the typed history\./);
    await press('Cancel');
    expect(valueOf('Allergies')).toBe('Latex');

    type('6-Character Code', 'AB12CD');
    await press('Claim');
    await press('Cancel');
    expect(server.requests('POST /ai-intake/walk-ins/claim-handoff')).toEqual([]);

    await serve('08093334444', 'Ada Obi', 'Switch anyway');
    expect(valueOf('Allergies')).toBe('');
  });

  it('lets nothing of one patient reach the next: not their typing, a late answer, or their session', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    const reply = hold(server, CHAT);
    type("Enter patient's response", 'Chest pain');
    await press('Send');
    type('Additional Nurse / Staff Observations for Doctor (Optional)', 'Sweating');

    await serve('08093334444', 'Ada Obi');
    await reply({ message: 'Since when?', emergencyDetected: true });
    expect(screen.queryByText(/Since when|Chest pain|Emergency reported/)).toBeNull();
    expect(valueOf('Additional Nurse / Staff Observations for Doctor (Optional)')).toBe('');

    server.answer('POST /ai-intake/walk-ins/claim-handoff', { patientName: 'Third Person' });
    server.answer(CHAT, {});
    type('Chief Complaint', "Ada's rash");
    type('6-Character Code', ' ab12cd ');
    await press('Claim');
    await screen.findByText('Handoff session AB12CD claimed');
    expect(valueOf('Chief Complaint')).toBe('');
    await press('Skip / Unable to answer');
    expect(server.requests(CHAT).at(-1)?.path).toBe('/ai-intake/walk-ins/AB12CD/chat');
  });

  it('saves a history under the patient for whom it was typed, also when the next is served meanwhile', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    await typeHistory('Cough');
    const letGo = server.hold(VITALS);
    await press('Save Vitals & Complete Hx Intake');
    await serve('08093334444', 'Ada Obi', 'Switch anyway');
    await typeHistory('Rash');
    await act(async () => letGo());
    await screen.findByText(/^Kola Bamidele: Hx intake/);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body.chiefComplaint).toBe('Cough');
    expect(screen.queryByText(/100% complete/)).toBeNull();
  });

  it('sends an emergency at once, whatever becomes of what was still to be saved', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    type("Enter patient's response", 'I have chest pain');
    await press('Send');
    await screen.findByText(/^🚨 Emergency reported/);
    await typeHistory('Chest pain');
    server.hold(VITALS);
    await press('🩺 Send Straight to Doctor Queue');
    await pass(1);
    expect(server.requests(SEND)).toHaveLength(1);
    await pass(10);
    expect(screen.getByText(/sent to doctor queue\. Not saved: vitals and rapid tests\./)).toBeOnTheScreen();
    expect(valueOf('Heart rate')).toBe('72');
  });

  it('gives an emergency, where the server wants a history, one with all that they have told the AI', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse' });
    for (const line of ['Cough', 'Since Monday.', 'Warfarin']) {
      type("Enter patient's response", line);
      await press('Send');
      await pass(1);
    }
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body).toMatchObject({
      historyOfPresentIllness: 'Cough. Since Monday. Warfarin. Severity: severe',
      missingDomains: ['allergies', 'redFlagsScreened', 'anythingElseForDoctor'],
    });
  });

  it('gives it the story that was read before the line grew too weak', async () => {
    const server = new StandIn();
    const visit = changeVisit(visitOf(server.world, 'con-9'), { brief: { hpi: 'Crushing pain since noon' } });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    await pass(1);
    server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(visit.brief?.hpi).toBe('Crushing pain since noon. Severity: severe');
  });

  it('keeps what the patient has said since the record was last readable', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Pain', { as: 'nurse' });
    for (const line of ['Crushing pain...', 'It goes into the arm']) {
      await tap('🤖 Assisted AI Chat', 'tab');
      type("Enter patient's response", line);
      await press('Send');
      await pass(1);
      await tap('📋 Structured Hx', 'tab');
      await pass(1);
      server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    }
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText('Hx intake & bedside vitals recorded');
    expect(visitOf(server.world, 'con-9').brief?.hpi).toBe('Crushing pain. It goes into the arm. Severity: moderate');
  });

  it('saves a later observation of an emergency with the part of a history that staff have saved', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse' });
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');
    await press('🖥️ Open Station Consultation Terminal');
    await screen.findByText('Connected to Station Consultation Terminal');
    type('Additional Nurse / Clinician Observations (Optional)', 'Fainted');
    await press('🩺 Send Straight to Doctor Queue');
    await pass(1);
    expect(visitOf(server.world, 'con-9').brief).toMatchObject({ staffObservations: 'Fainted' });
  });

  it('makes no note of observations that are corrected later', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Fell', { as: 'nurse' });
    await tap('📋 Structured Hx', 'tab');
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    for (const seen of ['Looks febrile', 'Afebrile']) {
      type('Additional Nurse / Clinician Observations (Optional)', seen);
      await press(/Complete Hx Intake|Update Hx/);
      await pass(1);
    }
    expect(JSON.stringify(visitOf(server.world, 'con-9').brief)).not.toContain('Looks febrile');
  });

  it('sends on whom staff have marked an emergency, before anybody has asked them anything', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse' });
    await tap('📋 Structured Hx', 'tab');
    type('Blood pressure', '1200/80');
    type('SpO₂', '84');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Tobi sent to doctor queue/);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body).toMatchObject({
      triagePriority: 'emergency',
      vitals: { spo2: 84 },
    });
    expect(JSON.stringify(server.received)).not.toContain('1200');
  });

  it('adds to the medicines that were told elsewhere, again and again', async () => {
    const server = new StandIn();
    const visit = visitOf(server.world, 'con-9');
    changeVisit(visit, { brief: { ...visit.brief, currentMedications: ['Warfarin'] } });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Cough', { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    for (const medicine of ['Aspirin', 'Insulin']) {
      type('Current Medications', medicine);
      await press(/Complete Hx Intake|Update Hx/);
      await pass(1);
    }
    const sent = server.requests('POST /ai-intake/:id/nurse-complete').map(({ body }) => body.medications);
    expect(sent).toEqual([
      ['Warfarin', 'Aspirin'],
      ['Warfarin', 'Insulin'],
    ]);
  });

  it('keeps a domain that was marked missing beside an answer, whoever adds to that', async () => {
    const server = new StandIn();
    for (const allergy of ['Penicillin', 'Latex']) {
      await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Cough', { as: 'nurse', server });
      await tap('📋 Structured Hx', 'tab');
      await press('Confirm: No red flags reported');
      await press('Confirm: Nothing else reported');
      type('Allergies', allergy);
      if (allergy === 'Penicillin') await press('allergies');
      await press('Save Vitals & Complete Hx Intake');
      await pass(1);
      screen.unmount();
    }
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[1]?.body).toMatchObject({
      allergies: ['Penicillin', 'Latex'],
      missingDomains: ['allergies'],
    });
  });

  it('keeps each rapid test beside a single vital sign, where a colleague has recorded all five', async () => {
    const server = new StandIn();
    const vitals = { bloodPressure: '118/76', temperature: 38, heartRate: 102, oxygenSaturation: 96, weight: 61 };
    const visit = changeVisit(visitOf(server.world, 'con-9'), { vitals });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Fever', { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    type('Temperature', '39.4');
    type('Result (e.g. Positive / Negative)', 'Positive');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText(/all five are required/);
    await press('HIV / serology');
    type('Result (e.g. Positive / Negative)', 'Negative');
    await press('Update Hx & Vitals');
    await pass(1);
    expect([visit.vitals, visit.pointOfCareTests]).toMatchObject([vitals, [{ type: 'malaria_rdt' }, { type: 'hiv' }]]);
  });

  it('says with each update that there is no allergy and no medicine', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Cough', { as: 'nurse' });
    await tap('📋 Structured Hx', 'tab');
    Object.entries({ Allergies: 'NKDA', 'Current Medications': 'None' }).forEach((field) => type(...field));
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    for (const button of ['Save Vitals & Complete Hx Intake', 'Update Hx & Vitals']) {
      await press(button);
      await pass(1);
    }
    const sent = server.requests('POST /ai-intake/:id/nurse-complete').map(({ body }) => body);
    const told = { allergies: ['NKDA'], medications: ['None'] };
    expect(sent).toMatchObject([told, told]);
  });

  it('adds to what the AI has heard since the form was begun', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Fell', { as: 'nurse' });
    await tap('📋 Structured Hx', 'tab');
    await press('Confirm: No red flags reported');
    type('Allergies', 'Latex');
    await tap('🤖 Assisted AI Chat', 'tab');
    for (const line of ['Fell', 'Today', 'None', 'Penicillin', 'No']) {
      type("Enter patient's response", line);
      await press('Send');
      await pass(1);
    }
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    const [history] = server.requests('POST /ai-intake/:id/nurse-complete');
    expect(history?.body.allergies).toEqual(['Penicillin', 'Latex']);
  });

  it("adds to an emergency's allergies, too, whatever the AI had yet to ask", async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse' });
    for (const line of ['Fell', 'Today', 'None', 'Penicillin']) {
      type("Enter patient's response", line);
      await press('Send');
      await pass(1);
    }
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body.allergies).toEqual(['Penicillin', 'Latex']);
  });

  it('gives the doctor what staff have typed of an emergency, though nobody has asked the rest', async () => {
    const server = new StandIn();
    changeVisit(visitOf(server.world, 'con-9'), { triageCategory: 'emergency' });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(visitOf(server.world, 'con-9').brief).toMatchObject({ allergies: ['Latex'] });
  });

  it('leaves the allergies of an emergency as they were told elsewhere, while they cannot be read', async () => {
    const server = new StandIn();
    const visit = visitOf(server.world, 'con-9');
    const brief = { ...visit.brief, allergies: ['Penicillin'] };
    changeVisit(visit, { triageCategory: 'emergency', intakeCompleted: true, brief });
    server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Tobi sent to doctor queue. Not saved: the typed history\./);
    expect([visit.status, visit.brief, valueOf('Allergies')]).toEqual(['waiting', brief, 'Latex']);
  });

  it("leaves a colleague's vitals whole: one that was taken anew waits, and older ones aren't sent again", async () => {
    const server = new StandIn();
    const recorded = { bloodPressure: '118/76', temperature: 38, heartRate: 102, oxygenSaturation: 96, weight: 61 };
    const visit = changeVisit(visitOf(server.world, 'con-9'), { vitals: recorded, intakeCompleted: true });
    const station = '/care-station?sessionId=con-9&patientName=Tobi&complaint=Cough';
    await openScreen(station, { as: 'nurse', server });
    await tap('📋 Structured Hx', 'tab');
    type('Temperature', '39.4');
    await press('Malaria RDT');
    type('Result (e.g. Positive / Negative)', 'Positive');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Tobi sent to doctor queue\. Not saved: vitals .* All five vitals are required\.$/);
    expect([visit.vitals, valueOf('Temperature')]).toEqual([recorded, '39.4']);
    expect(visit.pointOfCareTests).toMatchObject([{ result: 'Positive' }]);

    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    await press('Save Vitals & Complete Hx Intake');
    await screen.findByText(/^The history is saved\./);
    expect(visit).toMatchObject({ vitals: recorded, nurseIntakeComplete: true });

    Object.entries({ 'Blood pressure': '120/80', 'Heart rate': '72', 'SpO₂': '98', Weight: '70' }).forEach((field) =>
      type(...field),
    );
    await press('Update Hx & Vitals');
    await screen.findByText('Hx intake & bedside vitals recorded');
    const anew = { ...recorded, heartRate: 88 };
    changeVisit(visit, { vitals: anew });
    type('Allergies', 'Latex');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(visit).toMatchObject({ vitals: anew, brief: { allergies: ['Latex'] } });
  });

  it('keeps a rapid test that was saved with the history as the next one is typed', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await fill('Chief Complaint', 'Cough');
    await serve('08091112222', 'Kola Bamidele');
    await tap('📋 Structured Hx', 'tab');
    type('Result (e.g. Positive / Negative)', 'Positive');
    await saveHistory(server);
    await press('HIV / serology');
    type('Result (e.g. Positive / Negative)', 'Negative');
    await press('Update Hx & Vitals');
    await waitFor(() =>
      expect(visits(server.world).at(-1)?.pointOfCareTests).toMatchObject([
        { type: 'malaria_rdt', result: 'Positive' },
        { type: 'hiv', result: 'Negative' },
      ]),
    );
  });

  it('sends what was measured of a patient whom nobody else has measured, be it one vital sign', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    const visit = visits(server.world).at(-1);
    changeVisit(visit ?? visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await press('📱 Phone Handoff (Code / QR Link)');
    await screen.findByText(/^Phone handoff code generated: /);
    await tap('📋 Structured Hx', 'tab');
    type('Temperature', '39.4');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Kola Bamidele sent to doctor queue');
    expect(visit?.vitals).toMatchObject({ temperature: 39.4 });
  });

  it('sends a patient on who has finished the interview on their own phone', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    await press('📱 Phone Handoff (Code / QR Link)');
    await screen.findByText(/^Phone handoff code generated: /);
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Please complete the full multi-domain/);
    changeVisit(visitOf(server.world, visits(server.world).at(-1)?.consultationId), { intakeCompleted: true });
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Kola Bamidele sent to doctor queue');
  });

  it('calls nothing saved that staff observe once the patient was sent, until it has gone with a history', async () => {
    const OBSERVATIONS = 'Additional Nurse / Staff Observations for Doctor (Optional)';
    const server = new StandIn();
    const visit = changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&complaint=Cough', { as: 'nurse', server });
    type(OBSERVATIONS, 'Walks unaided');
    await press('🖥️ Open Station Consultation Terminal');
    await screen.findByText('Connected to Station Consultation Terminal');
    type(OBSERVATIONS, 'Coughs blood');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText(/^Tobi sent to doctor queue\. Not saved: the observations \(they go with the history\)/);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')).toEqual([]);

    await tap('📋 Structured Hx', 'tab');
    await press('Confirm: No red flags reported');
    await press('Confirm: Nothing else reported');
    await press('🖥️ Open Station Consultation Terminal');
    await screen.findByText('Connected to Station Consultation Terminal');
    expect(visit.brief).toMatchObject({ staffObservations: 'Coughs blood' });

    type('Additional Nurse / Clinician Observations (Optional)', 'Fainted');
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(visit.brief).toMatchObject({ staffObservations: 'Fainted' });
  });

  it('leaves the history of an emergency as it was taken elsewhere', async () => {
    const server = new StandIn();
    changeVisit(visitOf(server.world, 'con-9'), { intakeCompleted: true });
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi&triage=emergency', { as: 'nurse', server });
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(server.requests('POST /ai-intake/:id/nurse-complete')).toEqual([]);
  });

  it('opens an emergency who can prove no account, as somebody without one', async () => {
    const server = await openScreen('/care-station?phone=08035550102&complaint=Collapsed&triage=emergency', {
      as: 'nurse',
    });
    await press('Look Up / Link Patient Account');
    await press('Emergency: open now, without the account');
    await screen.findByText('Created & linked account for Walk-In Patient');
    const { body } = server.requests(CREATE)[0] ?? {};
    expect(body).toMatchObject({ triageCategory: 'emergency', chiefComplaint: 'Collapsed' });
    expect([body?.patientId, body?.phone]).toEqual([undefined, undefined]);
  });

  it('takes an answer that is sent again for the question that it was given to, however late', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    const answer = async (text: string) => {
      type("Enter patient's response", text);
      await press('Send');
    };
    await answer('Cough');
    await screen.findByText(/^When did it begin/);
    const mend = server.lose(CHAT);
    await answer('Yesterday');
    type("Enter patient's response", 'after the rain');
    await screen.findByText(/^No answer came/);
    expect(screen.getByRole('button', { name: 'Skip / Unable to answer' })).toBeDisabled();
    await pass(200);
    type('Additional Nurse / Staff Observations for Doctor (Optional)', 'Pale');
    mend();
    await press('Send');
    await screen.findByText(/^Which medicines/);
    expect(visits(server.world).at(-1)?.brief).toEqual({ hpi: 'Cough. Yesterday' });
    expect(valueOf("Enter patient's response")).toBe('after the rain');
  });

  it('keeps to each patient the facts under which they were opened, while the form moves on to the next', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await fill('Patient Phone Number *', '08091112222');
    Object.entries({ 'Chief Complaint': 'Crushing chest pain', Age: '60' }).forEach((field) => type(...field));
    await tap('Urgent', 'tab');
    await serve('08091112222', 'Kola Bamidele');
    await tap('Emergency', 'tab');
    type('Patient Phone Number *', '08093334444');
    expect(screen.queryByDisplayValue(/60|Crushing|Kola/)).toBeNull();
    expect(screen.getByRole('tab', { name: 'Routine' })).toBeSelected();
    type('Chief Complaint', 'Rash');

    const history = await saveHistory(server);
    expect(history?.body).toMatchObject({ chiefComplaint: 'Crushing chest pain', triagePriority: 'emergency' });
  });

  it('takes over a claimed patient without the facts that were typed for somebody else', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await fill('Patient Phone Number *', '08093334444');
    type('Chief Complaint', 'Rash');
    await tap('Emergency', 'tab');
    server.answer('POST /ai-intake/walk-ins/claim-handoff', { sessionId: 'con-9', phone: '+2348091112222' });
    type('6-Character Code', 'AB12CD');
    await press('Claim');
    await screen.findByText('Handoff session AB12CD claimed');
    expect([valueOf('Patient Phone Number *'), valueOf('Chief Complaint')]).toEqual(['+2348091112222', '']);
    expect(screen.getByRole('tab', { name: 'Routine' })).toBeSelected();
  });

  it('sends on whose interview was finished in another bay, and nobody twice who waits for a doctor already', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    const claim = async (status: string) => {
      server.answer('POST /ai-intake/walk-ins/claim-handoff', { sessionId: 'con-9', patientName: 'Tobi', status });
      type('6-Character Code', 'AB12CD');
      await press('Claim');
      await press('🩺 Send Straight to Doctor Queue');
    };
    await claim('intake_in_progress');
    await screen.findByText(/^Please complete the full multi-domain/);
    server.answer(SEND, {});
    await press('🩺 Send Straight to Doctor Queue');
    await screen.findByText('Tobi sent to doctor queue');
    await claim('in_queue');
    await screen.findByText('Tobi sent to doctor queue');
    expect(server.requests(SEND)).toHaveLength(2);
  });

  it("stamps a cuff's reading, and keeps one that comes late from the next patient", async () => {
    Object.assign(radio, { isPresent: true, nearby: [{ id: 'cuff', name: 'Ward BP' }] });
    bleSensorManager.enableSimulationMode(false);
    const measure = () => act(async () => radio.send('cuff', [0x04, 128, 0, 84, 0, 99, 0, 66, 0]));
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    await tap('📋 Structured Hx', 'tab');
    for (const button of ['⚡ BLE Auto-Fill', '🔍 Scan for Bluetooth Sensors', 'Pair & Read']) await press(button);
    await measure();
    await screen.findByText('✓ Hardware Verified (ble_kiosk_verified)');
    Object.entries({ Temperature: '37', 'SpO₂': '98', Weight: '70' }).forEach((field) => type(...field));
    await press('📱 Phone Handoff (Code / QR Link)');
    await screen.findByText(/^Phone handoff code generated: /);
    expect(server.requests(VITALS)[0]?.body).toMatchObject({ bp: '128/84', hr: 66, source: 'ble_kiosk_verified' });

    await press('Pair & Read');
    await serve('08093334444', 'Ada Obi');
    await measure();
    await pass(1);
    expect([valueOf('Blood pressure'), screen.queryByText(/Hardware Verified|Auto-filled/)]).toEqual(['', null]);
  });

  it('fills in nothing for the next patient that the cuff has measured for the last, also where both were opened from the board', async () => {
    Object.assign(radio, { isPresent: true, nearby: [{ id: 'cuff', name: 'Ward BP' }] });
    bleSensorManager.enableSimulationMode(false);
    await openScreen('/care-station?sessionId=con-9&patientName=Tobi', { as: 'nurse' });
    const now = new Date();
    const day = [now.getFullYear() % 256, now.getFullYear() >> 8, now.getMonth() + 1, now.getDate()];
    const stored = [2, 180, 0, 110, 0, 93, 0, ...day, now.getHours(), now.getMinutes(), now.getSeconds()];
    const read = async () => {
      await tap('📋 Structured Hx', 'tab');
      for (const button of ['⚡ BLE Auto-Fill', '🔍 Scan for Bluetooth Sensors', 'Pair & Read']) await press(button);
      await act(async () => radio.send('cuff', stored));
      await pass(3);
      return valueOf('Blood pressure');
    };
    expect(await read()).toBe('180/110');
    await act(async () => router.back());
    await act(async () => router.push('/care-station?sessionId=con-2&patientName=Ada'));
    expect(await read()).toBe('');
  });

  it('shows the verdict on a medicine beside no other name, also when it comes late', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    await serve('08091112222', 'Kola Bamidele');
    await tap(/Scan/, 'tab');
    const CHECK = 'POST /ai-intake/nafdac/verify';
    server.answer(CHECK, { productDetails: { drugClass: 'otc' }, authenticityStatus: 'verified', nafdacRegNo: 'A4-1' });
    type('Drug Name / Strength', 'Paracetamol');
    await press('Verify Medicine & Counter Gate');
    await screen.findByText('OTC PERMITTED');
    type('Drug Name / Strength', 'Tramadol');
    expect(screen.queryByText('OTC PERMITTED')).toBeNull();

    const letGo = server.hold(CHECK);
    type('Drug Name / Strength', 'Paracetamol');
    await press('Verify Medicine & Counter Gate');
    type('Drug Name / Strength', 'Tramadol');
    await act(async () => letGo());
    await screen.findByText(/^NAFDAC Verified: Paracetamol/);
    expect(screen.queryByText('OTC PERMITTED')).toBeNull();
  });

  it('leaves whole what is typed to the doctor while a message is on its way', async () => {
    const server = await openScreen('/care-station?sessionId=con-9&patientName=Tobi&openTerminal=1', { as: 'nurse' });
    await fill('Message doctor', 'Yes');
    const letGo = server.hold('POST /ai-intake/care-station/:id/terminal-message');
    await tapOneOf('Send', -1);
    type('Message doctor', 'Yesterday evening');
    await act(async () => letGo());
    await screen.findByText('Yes');
    expect(valueOf('Message doctor')).toBe('Yesterday evening');
  });

  it('keeps a message that never arrived, though the thread turns out to hold an older one like it', async () => {
    const TERMINAL = 'GET /ai-intake/care-station/:id/terminal';
    const server = new StandIn();
    const mend = server.lose(TERMINAL);
    server.answer(TERMINAL, { messages: [{ content: 'Yes', senderRole: 'patient' }] });
    await openScreen('/care-station?sessionId=con-9&openTerminal=1', { as: 'nurse', server });
    await fill('Message doctor', 'Yes');
    server.isAway = true;
    await tapOneOf('Send', -1);
    await pass(1);
    server.isAway = false;
    mend();
    await screen.findByText('Yes', {}, { timeout: 30_000 });
    await pass(1);
    expect(valueOf('Message doctor')).toBe('Yes');
  });

  it('times the same rapid test anew when the doctor asks for it again', async () => {
    const server = new StandIn();
    const diagnosticOrder = { orderId: 'rapid-1', tests: [{ key: 'pcv', name: 'PCV' }] };
    const terminalSays = async (answer: object) => {
      server.answer('GET /ai-intake/care-station/:id/terminal', answer);
      await pass(5);
    };
    // The app was ended while the device slept.
    await deviceStorage.set('quenmara.incubations', JSON.stringify({ 'rapid-1': Date.now() - 180_000 }));
    await openScreen('/care-station?sessionId=con-9&openTerminal=1', { as: 'nurse', server });
    await terminalSays({ status: 'diagnostics', diagnosticOrder });
    expect(screen.getByText('The time was up 3 minutes ago.')).toBeOnTheScreen();
    await fill('Quantitative Measurement Value', '38%');
    await terminalSays({ status: 'in_progress' });
    await terminalSays({ status: 'diagnostics', diagnosticOrder });
    expect([valueOf('Quantitative Measurement Value'), screen.queryByText(/^The time was up/)]).toEqual(['', null]);
  });

  it('asks no newcomer to prove the account that their own unanswered registration has made', async () => {
    const server = await openScreen('/care-station', { as: 'nurse' });
    const REGISTER = 'POST /ai-intake/care-station/patient-lookup';
    const mend = server.lose(REGISTER);
    await fill('Patient Phone Number *', '08091112222');
    type('Patient Name (optional if existing)', 'Kola Bamidele');
    await press('Look Up / Link Patient Account');
    await screen.findByText(/^No answer/);
    await pass(200);
    await act(async () => mend());
    await serve('08091112222', 'Kola Bamidele');
    expect(new Set(server.requests(REGISTER).map(({ headers }) => headers['idempotency-key'])).size).toBe(1);
    const keys = server
      .requests('POST /ai-intake/care-station/patient-lookup')
      .map((asked) => asked.headers['idempotency-key']);
    expect(new Set(keys).size).toBe(1);
  });

  it('uses a right code once, and repeats only the visit that failed to open', async () => {
    const server = await openScreen('/care-station?phone=08035550102', { as: 'nurse' });
    await press('Look Up / Link Patient Account');
    await fill('SMS OTP Code', '123456');
    server.answer(CREATE, new Refusal(422, 'Check the age'));
    await press('Verify & Open Patient Session');
    await screen.findByText('Check the age');
    server.answer(CREATE, {});
    await press('Verify & Open Patient Session');
    await screen.findByText('The visit could not be opened. Please try again.');
    server.answer(CREATE, { id: 'con-77' });
    await press('Verify & Open Patient Session');
    await screen.findByText(/^Matched returning patient/);
    expect(server.requests('POST /ai-intake/care-station/lookup/verify')).toHaveLength(1);
  });

  describe('by a phone that a family shares', () => {
    const FATIMA = '08035550102';
    async function prove(name: string, facts: Record<string, string> = {}) {
      type('Patient Phone Number *', FATIMA);
      type('Patient Name (optional if existing)', name);
      Object.entries(facts).forEach((field) => type(...field));
      await press(/Look Up \/ Link|Re-Link/);
      await fill('SMS OTP Code', ONE_TIME_CODE);
      await press('Verify & Open Patient Session');
    }

    it('asks who the patient is, and treats no child under the name of the mother', async () => {
      const server = await openScreen('/care-station', { as: 'nurse' });
      await prove('Musa Aliyu', { Age: '3', 'Chief Complaint': 'Convulsions' });
      await screen.findByText('Who is the patient?');
      await press('Cancel');
      expect(server.requests(CREATE)).toEqual([]);
      await press('Verify & Open Patient Session');
      await press('Somebody else: Musa Aliyu');
      await screen.findByText('Created & linked account for Musa Aliyu');
      const { body } = server.requests(CREATE)[0] ?? {};
      expect(body).toMatchObject({ patientName: 'Musa Aliyu', age: 3, chiefComplaint: 'Convulsions' });
      expect([body?.patientId, body?.phone]).toEqual([undefined, undefined]);

      await prove('Musa Aliyu', { Age: '4' });
      await press('Somebody else: Musa Aliyu');
      await pass(1);
      expect(server.requests(CREATE)).toHaveLength(1);
    });

    it('opens the record of whoever spells their name in another way than their account', async () => {
      const server = await openScreen('/care-station', { as: 'nurse' });
      await prove('Fatimah Aliyu', { 'Chief Complaint': 'Cough' });
      await press(/^Fatimah? Aliyu$/);
      await screen.findByText(/^Matched returning patient/);
      expect(server.requests(CREATE)[0]?.body).toMatchObject({ patientId: 'pat-2', chiefComplaint: 'Cough' });
    });

    it('makes no second visit when an age is corrected, and a nameless account only for an emergency', async () => {
      const server = await openScreen('/care-station', { as: 'nurse' });
      await prove('Fatima Aliyu', { Age: '13' });
      await screen.findByText(/^Matched returning patient/);
      type("Enter patient's response", 'Cough');
      await press('Send');
      await screen.findByText(/^When did it begin/);
      await prove('Fatima Aliyu', { Age: '31' });
      await pass(1);
      expect(server.requests(CREATE)).toHaveLength(1);
      expect(screen.getByText(/^When did it begin/)).toBeOnTheScreen();

      type('Patient Phone Number *', '08035650102');
      type('Patient Name (optional if existing)', '');
      await press(/Look Up \/ Link|Re-Link/);
      await screen.findByText(/^No account found for this phone/);
      expect(server.requests('POST /ai-intake/care-station/patient-lookup')).toEqual([]);

      await tap('Emergency', 'tab');
      await press(/Look Up \/ Link|Re-Link/);
      await screen.findByText('Created & linked account for Walk-In Patient');
    });

    it('opens another visit for whom this station has sent to a doctor already', async () => {
      const server = await openScreen('/care-station?triage=emergency', { as: 'nurse' });
      await prove('Fatima Aliyu');
      await press('🖥️ Open Station Consultation Terminal');
      await screen.findByText('🖥️ Station Consultation Terminal');
      await prove('Fatima Aliyu');
      await pass(1);
      expect(server.requests(CREATE)).toHaveLength(2);
      await press('🩺 Send Straight to Doctor Queue');
      await pass(1);
      expect(server.requests(SEND)).toHaveLength(2);
    });
  });

  it('opens nobody unverified whose account was found without a way to prove it', async () => {
    const server = await openScreen('/care-station?phone=08035550102', { as: 'nurse' });
    server.answer('POST /ai-intake/care-station/lookup/challenge', { found: true });
    await press('Look Up / Link Patient Account');
    await screen.findByText(/^An account was found, but/);
    expect(server.requests('POST /ai-intake/care-station/patient-lookup')).toEqual([]);
  });

  it('begins each challenge without the face match of the one before', async () => {
    await openScreen('/care-station?phone=08035550101', { as: 'nurse' });
    await press('Look Up / Link Patient Account');
    await tap('No-Phone Fallback', 'tab');
    await press('Confirm visual face match');
    type('Patient Phone Number *', '08035550103');
    await press('Look Up / Link Patient Account');
    await screen.findByText(/Double Verification · Blessing/);
    await tap('No-Phone Fallback', 'tab');
    expect(screen.getByRole('button', { name: 'Confirm visual face match' })).toBeOnTheScreen();
  });

  it('as a kiosk opens no staff screen without its PIN: not by an appeal, a link or a notification', async () => {
    await openScreen('/care-station', { as: 'nurse' });
    await launchKiosk('739');
    await screen.findByText('Enter a 4-digit Staff Exit PIN to lock the kiosk');
    type('4-Digit Staff Exit PIN', '739154');
    await press('Lock & Launch Kiosk Mode');
    await screen.findByText('Shared Care Station Kiosk Mode locked');

    await fill('Phone Number *', '08035550114');
    await press('Continue to Verification & Hx Intake →');
    await press('Submit Suspension Appeal');
    await unlock('7391');
    await screen.findByText('Incorrect 4-digit Staff PIN');
    await press('Cancel');

    const { push } = Reflect.get(globalThis, 'device');
    await act(async () => push.tap({ type: 'intake_emergency_escalation', sessionId: 'con-1' }));
    expect([address(), targetOfLink('/notifications')]).toEqual(['/care-station', '']);
    expect(valueOf('Phone Number *')).toBe('08035550114');
    await act(async () => router.push('/care-connect'));
    await pass(0.1);
    expect(address()).toBe('/care-station');

    await press('Staff Unlock 🔒');
    await unlock('739154 ');
    // What was tapped meanwhile has waited for the staff.
    await waitFor(() => expect(address()).toContain('con-1'));
    await act(async () => router.back());
    await screen.findByText(ASSISTED);
    await fill('Patient Phone Number *', '08035550114');
    await press('Look Up / Link Patient Account');
    await press('Submit Suspension Appeal');
    await pass(0.1);
    expect(address()).toBe('/suspension-appeal?identifier=08035550114');
  });

  it('has its patient again after the scanner, also for a doctor', async () => {
    playCamera();
    await openScreen('/care-station', { as: 'nurse' });
    await serve('08093334444', 'Ada Obi');
    for (const leave of [() => act(async () => router.back()), () => press(/^🩺 Connect Patient to On-Duty Doctor/)]) {
      await press('📷 Scan Now');
      await press(/Scan Medicine Now/);
      await screen.findByText('🔴 DO NOT SELL WITHOUT Rx');
      await leave();
      await waitFor(() => expect(address()).toBe('/care-station'));
      expect(screen.getAllByText(/Ada Obi/)).not.toHaveLength(0);
    }
  });

  it('is no kiosk any more once the session on it has ended', async () => {
    await openScreen('/care-station', { as: 'nurse' });
    await launchKiosk('7391');
    await screen.findByText(KIOSK);
    await act(() => useAuthStore.getState().logout());
    await pass(0.1);
    expect([address(), isKioskLocked()]).toEqual(['/landing', false]);
  });

  it("without a PIN of its own is unlocked by the facility's, which the server checks", async () => {
    const server = new StandIn();
    server.answer('GET /admin/facilities/fac-1/care-station-config', { hasStationPin: true });
    await openScreen('/care-station', { as: 'nurse', server });
    await fill('Chief Complaint', 'Rash');
    await launchKiosk('123');
    await screen.findByText(/^Enter a 4-digit/);
    type('4-Digit Staff Exit PIN', '');
    await press('Lock & Launch Kiosk Mode');
    expect(screen.queryByDisplayValue('Rash')).toBeNull();
    await press('Staff Unlock 🔒');
    await unlock('1111');
    await screen.findByText('That is not the Station PIN.');
    server.answer('POST /admin/facilities/fac-1/care-station-config/verify-pin', {});
    await unlock('2222');
    await screen.findByText(ASSISTED);
  });

  it('is unlocked by it also when the settings could not be read at first', async () => {
    const server = new StandIn();
    server.answer('GET /admin/facilities/fac-1/care-station-config', new Refusal(500, 'Down'));
    await openScreen('/care-station?mode=kiosk', { as: 'nurse', server });
    await press('Staff Unlock 🔒');
    server.answer('GET /admin/facilities/fac-1/care-station-config', { hasStationPin: true });
    server.answer('POST /admin/facilities/fac-1/care-station-config/verify-pin', {});
    await unlock('2222');
    await screen.findByText(ASSISTED);
  });

  it("shows a new station's code once, also over a form that was opened again, and revokes one after asking", async () => {
    const server = await openScreen('/care-station', { as: 'hospital_admin' });
    await press('Add a station');
    type('Station name', ' Bay 2 ');
    const letGo = server.hold('POST /care-stations');
    await press('Create station');
    await press('Cancel');
    await press('Add a station');
    await act(async () => letGo());
    await screen.findByText(/^ENRL/);
    await press('Done');
    expect(screen.queryByText(/^ENRL/)).toBeNull();

    const row = within(await screen.findByLabelText('Bay 2'));
    fireEvent.press(row.getByRole('button', { name: 'Revoke' }));
    await screen.findByText('Revoke Bay 2?');
    await tapOneOf('Revoke', -1);
    await screen.findByText('revoked');
    expect(server.requests('POST /care-stations/:id/revoke')).toHaveLength(1);
  });

  it('becomes one station, also when the answer to its enrolment was lost at first', async () => {
    const server = await openScreen('/care-station', { as: 'hospital_admin' });
    const mend = server.lose('POST /care-stations/enroll');
    await press('Register this device as a station');
    type('Station name', 'Bay 2');
    await press('Register and sign out');
    await pass(31);
    await act(async () => mend());
    await press('Register and sign out');
    await screen.findByText(KIOSK);
    expect(server.requests('POST /care-stations')).toHaveLength(1);
  });

  it('is enrolled by a code, which ends the session on it', async () => {
    const server = await openScreen('/care-station', { as: 'hospital_admin' });
    jest.spyOn(devicePush, 'getPermission').mockResolvedValue({ granted: false, canAskAgain: true });
    const askPermission = jest.spyOn(devicePush, 'askPermission');
    for (const code of ['window41', 'window42']) {
      await press('Enter an enrollment code');
      type('8-character code', code);
      await press('Continue');
      await press('Register and sign out');
      if (code === 'window42') break;
      await screen.findByText('That code is not valid or has expired. Ask your site admin for a new one.');
    }
    await screen.findByText(KIOSK);
    await waitFor(() => expect(server.requests('POST /auth/logout')).toHaveLength(1));
    expect(askPermission).toHaveBeenCalled();
    await pass(0.1);
    expect(address()).toBe('/care-station');
  });
});

describe('on a station device', () => {
  async function startStation(as?: string) {
    const station = { stationId: 'station-1', name: 'Triage bay 1', facilityId: 'fac-1', status: 'active' };
    await useCareStationStore.getState().registerDevice(STATION_TOKEN, station);
    const server = await openApp('/', { as });
    await screen.findByText(KIOSK);
    return server;
  }
  async function checkIn() {
    await fill('Phone Number *', '08091112222');
    type('Full Name (if new patient)', 'Kola Ade Bamidele');
    await press('Continue to Verification & Hx Intake →');
    await screen.findByText('Checked in: Kola B. (•••2222)');
  }
  async function stepIn(who = 'Hauwa Bello, midwife', pin = STEP_IN_PIN) {
    if (!screen.queryByLabelText('Your Care Station PIN')) await press(who);
    type('Your Care Station PIN', pin);
    await press('Step in');
  }
  async function leaveAdaBehindWelcome() {
    const server = await startStation();
    await press('Staff Unlock 🔒');
    await stepIn();
    await fill('Chief Complaint', 'Rash');
    await tap('Urgent', 'tab');
    await serve('08093334444', 'Ada Obi');
    await press('Lock');
    return server;
  }
  async function lookUpAtKiosk(phone: string, complaint = '') {
    await fill('Phone Number *', phone);
    type('Main Symptom / Reason for Visit', complaint);
    await press('Continue to Verification & Hx Intake →');
  }

  it('restarts into its kiosk also while staff are signed in, and gives staff ten minutes', async () => {
    const server = await startStation('nurse');
    await checkIn();
    await press('Staff Unlock 🔒');
    await stepIn(undefined, '999999');
    await screen.findByText('Wrong PIN.');
    await stepIn();
    await screen.findByText('Locks automatically in 10:00');
    await tap('📋 Structured Hx', 'tab');
    type('Allergies', 'Latex');

    await pass(600);
    expect(screen.getByText(KIOSK)).toBeOnTheScreen();
    server.answer('GET /care-stations/staff', new Refusal(503, 'Down'));
    await press('Staff Unlock 🔒');
    await stepIn();
    await tap('📋 Structured Hx', 'tab');
    expect(valueOf('Allergies')).toBe('Latex');

    await press('Lock');
    await press('Clear Station');
    await screen.findByText(/^Staff have yet to save the typed history\./);
    expect(screen.getByText('Checked in: Kola B. (•••2222)')).toBeOnTheScreen();
    await press('Clear anyway');
    expect(screen.queryByText(/Kola/)).toBeNull();
  });

  it('keeps a patient whom staff opened for the staff, and from whoever comes to the kiosk next', async () => {
    const server = await leaveAdaBehindWelcome();
    expect(screen.queryByDisplayValue(/Ada|0809|Rash/)).toBeNull();

    await press('Staff Unlock 🔒');
    await stepIn();
    expect(valueOf('Chief Complaint')).toBe('Rash');
    await press('Lock');
    await checkIn();
    const { chiefComplaint, triageCategory } = server.requests(CREATE).at(-1)?.body ?? {};
    expect([chiefComplaint, triageCategory]).toEqual([undefined, 'routine']);
    await press('Staff Unlock 🔒');
    await stepIn();
    expect([valueOf('Patient Phone Number *'), valueOf('Chief Complaint')]).toEqual(['08091112222', '']);
  });

  it('sends each under their own complaint and priority while the next in line is still to be verified', async () => {
    const server = await leaveAdaBehindWelcome();
    await lookUpAtKiosk('08035550102', 'Toothache');
    await screen.findByText(/^Account found/);

    await press('Staff Unlock 🔒');
    await stepIn();
    const history = await saveHistory(server);
    expect(history?.body).toMatchObject({ chiefComplaint: 'Rash', triagePriority: 'urgent' });

    type('SMS OTP Code', '123456');
    await press('Verify & Open Patient Session');
    await screen.findByText(/^Matched returning patient/);
    expect(server.requests(CREATE)[0]?.body).toMatchObject({ chiefComplaint: 'Toothache', triageCategory: 'routine' });
    expect(valueOf('Chief Complaint')).toBe('Toothache');
  });

  it.each([
    ['take', 'the same patient', '08035550102', 'Bleeding', 'emergency'],
    ['leave out', 'somebody else', '08093334444', 'Toothache', 'routine'],
  ])('has a verified walk-in %s what staff typed meanwhile for %s', async (_, __, phone, ...facts) => {
    const server = await startStation();
    await lookUpAtKiosk('08035550102', 'Toothache');
    await screen.findByText(/^Account found/);
    await press('Staff Unlock 🔒');
    await stepIn();
    await fill('Patient Phone Number *', phone);
    type('Chief Complaint', 'Bleeding');
    await tap('Emergency', 'tab');
    await press('Lock');

    type('6-Digit SMS OTP Code', '123456');
    await press('Verify & Continue to AI Hx Intake');
    await screen.findByText(/^Matched returning patient/);
    const { chiefComplaint, triageCategory } = server.requests(CREATE)[0]?.body ?? {};
    expect([chiefComplaint, triageCategory]).toEqual(facts);
  });

  it("empties the staff's form when they leave: the next in line is registered with their own facts", async () => {
    const server = await startStation();
    await press('Staff Unlock 🔒');
    await stepIn();
    await fill('Patient Phone Number *', '08093334444');
    Object.entries({ Age: '81', 'Chief Complaint': 'Bleeding' }).forEach((field) => type(...field));
    await tap('Emergency', 'tab');
    await press('Lock');
    expect(screen.queryByDisplayValue(/0809|81|Bleeding/)).toBeNull();

    await checkIn();
    const { age, chiefComplaint, triageCategory } = server.requests(CREATE)[0]?.body ?? {};
    expect([age, chiefComplaint, triageCategory]).toEqual([undefined, undefined, 'routine']);
  });

  it('ends a half-done proof with the turn of the staff who began it, also when its answer is on the way', async () => {
    const server = await startStation();
    const lookUpAsStaff = async () => {
      await press('Staff Unlock 🔒');
      await stepIn();
      await fill('Patient Phone Number *', '08035550102');
      await press('Look Up / Link Patient Account');
      await fill('SMS OTP Code', '123456');
    };
    await lookUpAsStaff();
    await press('Lock');
    expect(screen.queryByText(/^Account found/)).toBeNull();

    await lookUpAsStaff();
    const letGo = server.hold('POST /ai-intake/care-station/lookup/verify');
    await press('Verify & Open Patient Session');
    await press('Lock');
    await act(async () => letGo());
    await pass(1);
    expect(screen.getByText('Welcome — Start Your Visit')).toBeOnTheScreen();
    expect(server.requests(CREATE)).toEqual([]);
  });

  it('leaves no question to staff, and no name in it, on show for patients', async () => {
    await startStation();
    await press('Staff Unlock 🔒');
    await stepIn();
    await fill('Patient Phone Number *', '08035550102');
    type('Patient Name (optional if existing)', 'Musa Aliyu');
    await press('Look Up / Link Patient Account');
    await fill('SMS OTP Code', ONE_TIME_CODE);
    await press('Verify & Open Patient Session');
    await screen.findByText('Who is the patient?');
    await pass(600);
    expect(screen.getByText(KIOSK)).toBeOnTheScreen();
    expect(screen.queryByText(/Aliyu/)).toBeNull();
  });

  it('forgets who was looked up when another phone number is to be used', async () => {
    await startStation();
    await lookUpAtKiosk('08035550102', 'Toothache');
    await press('Use a different phone number');
    expect(screen.queryByDisplayValue(/0803|Toothache/)).toBeNull();
  });

  it("offers no appeal of one patient's suspension under the other's phone", async () => {
    await leaveAdaBehindWelcome();
    await lookUpAtKiosk('08035550114');
    await screen.findByText('Submit Suspension Appeal');
    await press('Staff Unlock 🔒');
    await stepIn();
    await screen.findByText(ASSISTED);
    expect(screen.queryByText('Submit Suspension Appeal')).toBeNull();
  });

  it('shows nothing at the kiosk of a patient whom staff have opened in the place of the one who sat there', async () => {
    await startStation();
    await checkIn();
    type('Your reply', 'I have chest pain');
    await press('Send');
    await screen.findByText('🚨 Please stay where you are.');
    await press('🖥️ Join Queue & Talk to Doctor on This Station');
    await stepIn();
    await screen.findByText('🖥️ Station Consultation Terminal');

    await press('Staff Unlock 🔒');
    await stepIn();
    await serve('08093334444', 'Ada Obi');
    type("Enter patient's response", 'HIV positive since 2019');
    await press('Send');
    await press('Lock');
    await pass(5);
    expect(screen.getByText('Welcome — Start Your Visit')).toBeOnTheScreen();
    expect(screen.queryByText(/HIV|Ada/)).toBeNull();
  });

  it("takes who has stepped in out of a signed-in account's screens after the ten minutes", async () => {
    await startStation('nurse');
    await checkIn();
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('📷 Scan Now');
    await pass(1);
    expect(address()).toBe('/scan');

    await pass(600);
    await pass(0.1);
    expect(address()).toBe('/care-station');
    expect(screen.getByText('Checked in: Kola B. (•••2222)')).toBeOnTheScreen();
  });

  it('adds what is told of an emergency after they were sent', async () => {
    const server = await startStation();
    await checkIn();
    await press('Staff Unlock 🔒');
    await stepIn();
    await tap('Emergency', 'tab');
    await tap('📋 Structured Hx', 'tab');
    for (const allergies of ['Latex', 'Latex, Nuts']) {
      type('Allergies', allergies);
      await press('🖥️ Open Station Consultation Terminal');
      await waitFor(() =>
        expect(visits(server.world).at(-1)?.brief).toMatchObject({ allergies: allergies.split(', ') }),
      );
    }
  });

  it("takes staff's whole history of an emergency whom the AI has heard", async () => {
    const server = await startStation();
    await checkIn();
    for (const line of ['I have chest pain', 'Today', 'None', 'Penicillin', 'No']) {
      type('Your reply', line);
      await press('Send');
      await pass(1);
    }
    await press('Staff Unlock 🔒');
    await stepIn();
    await typeHistory('Chest pain');
    type('Allergies', 'Latex');
    await press('Update Hx & Vitals');
    await screen.findByText('Hx intake & bedside vitals recorded');
    expect(server.requests('POST /ai-intake/:id/nurse-complete')[0]?.body).toMatchObject({
      allergies: ['Latex'],
      // What the patient has told is in no record that a station may read.
      historyOfPresentIllness: 'I have chest pain. Today. None. Penicillin. No. Severity: moderate',
    });

    await tap('🤖 Assisted AI Chat', 'tab');
    type("Enter patient's response", 'My arm hurts, too');
    await press('Send');
    await pass(1);
    await tap('📋 Structured Hx', 'tab');
    await press('Update Hx & Vitals');
    await pass(1);
    expect(visits(server.world).at(-1)?.brief?.hpi).toMatch(/^I have chest pain\..* My arm hurts, too\. Severity/);
  });

  it('has whoever signs in on it send a walk-in from their page as themselves', async () => {
    const server = await startStation();
    const visit = visitOf(server.world, 'con-9');
    changeVisit(visit, { brief: { allergies: ['Penicillin'] } });
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('Sign in with a staff account');
    await fill('Work email', 'nurse@quenmara.example');
    type('Password', PASSWORD);
    await press('Sign in');
    await pass(700);
    await act(async () => router.push('/walkin/con-9?name=Tobi&status=vitals_recorded'));
    await press(/Clinical History/);
    type('Allergies', 'Latex');
    await press('Confirm: No red flags reported');
    await press('Send to doctor');
    await press('Confirm & send');
    await screen.findByText('Sent to doctor queue');
    expect(visit.brief).toMatchObject({ allergies: ['Penicillin', 'Latex'] });
    expect(server.requests(SEND)[0]?.account?.user.role).toBe('nurse');
  });

  it('signs out whoever was signed in beneath it before staff can sign in', async () => {
    const server = await startStation('hospital_admin');
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('Sign in with a staff account');
    await pass(1);
    expect([address(), useAuthStore.getState().status]).toEqual(['/login', 'unauthenticated']);
    expect(server.requests('POST /auth/logout')).toHaveLength(1);
  });

  it("leaves one person's save unfinished when another has stepped in meanwhile", async () => {
    const server = await startStation();
    await checkIn();
    await press('Staff Unlock 🔒');
    await stepIn();
    await typeHistory('Cough');
    const letGo = server.hold(VITALS);
    await press('Save Vitals & Complete Hx Intake');
    await press('Lock');
    await press('Staff Unlock 🔒');
    await stepIn('Ngozi Umeh, Hospital admin');
    await act(async () => letGo());
    await screen.findByText(/^Somebody else has taken over since/);
    expect(server.requests('POST /ai-intake/:id/nurse-complete')).toEqual([]);
  });

  it('takes back a cry for help that got no answer, and sends the patient to somebody nearby', async () => {
    const server = await startStation();
    await checkIn();
    const mend = server.lose(CHAT);
    type('Your reply', 'I have chest pain');
    await press('Send');
    await screen.findByText(/^No answer came.*tell somebody nearby now\.$/);
    expect(screen.getByText('“I have chest pain”')).toBeOnTheScreen();
    expect(screen.queryByText('I have chest pain')).toBeNull();
    mend();
    await press('Send again');
    await screen.findByText('🚨 Please stay where you are.');
  });

  it('keeps a seated patient at the terminal, and an emergency with the staff until it is taken', async () => {
    await startStation();
    await checkIn();
    type('Your reply', 'I have chest pain');
    await press('Send');
    await screen.findByText('🚨 Please stay where you are.');
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('🖥️ Open Station Consultation Terminal');
    await screen.findByText('🖥️ Station Consultation Terminal');
    await press('Lock');
    expect(screen.getByText('🖥️ Station Consultation Terminal')).toBeOnTheScreen();

    await press('Finish & Clear Station for Next Patient');
    await press('Staff Unlock 🔒');
    await stepIn();
    await press("I'm taking this");
    await screen.findByText(/taken by Hauwa Bello/);
    await press('Lock');
    await press('Staff Unlock 🔒');
    await stepIn();
    await screen.findByText(ASSISTED);
    expect(screen.queryByText(/taken by/)).toBeNull();
  });

  it('keeps its patient when the scanner is asked for with nobody signed in', async () => {
    await startStation();
    await checkIn();
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('📷 Scan Now');
    await pass(1);
    expect(screen.getByText('Sign in with a staff account to use the scanner.')).toBeOnTheScreen();
    expect(screen.getByText('Kola Ade Bamidele')).toBeOnTheScreen();
  });

  it('takes an emergency to the terminal and its rapid test, each under the right identity', async () => {
    alarmControls.scheduled = {};
    const server = await startStation();
    await checkIn();
    type('Your reply', 'I have chest pain');
    await press('Send');
    await screen.findByText('🚨 Please stay where you are.');
    await press('🖥️ Join Queue & Talk to Doctor on This Station');
    expect(server.requests(SEND)).toEqual([]);
    await stepIn();
    await screen.findByText('🖥️ Station Consultation Terminal');
    expect(useCareStationStore.getState().stepIn).toBeNull();

    const consultationId = server.requests(SEND)[0]?.param('id');
    const tests = [{ key: 'blood_glucose', name: 'Blood glucose' }];
    addRapidTestOrder(server.world, { consultationId, patientId: 'pat-1', tests });
    await pass(5);
    await screen.findByText('Incubating');
    const [alarm] = Object.values(alarmControls.scheduled);
    expect(alarm?.at).toBeGreaterThan(Date.now() + 500_000);
    // The tablet sleeps: the clock goes on, and no timer does. Staff who look in meanwhile don't restart it.
    jest.setSystemTime(Date.now() + 300_000);
    await press('Staff Unlock 🔒');
    await stepIn();
    await press('Lock');
    jest.setSystemTime(Date.now() + 430_000);
    await pass(3);
    expect(screen.getByText('Ready to Read')).toBeOnTheScreen();
    expect(screen.getByText('The time was up 2 minutes ago.')).toBeOnTheScreen();

    type('Quantitative Measurement Value', ' 110 mg/dL ');
    await press('Submit Results & Resume Doctor Call');
    await stepIn();
    await screen.findByText('🖥️ Station Consultation Terminal');
    expect(alarmControls.scheduled).toEqual({});
    const [results] = server.requests('POST /diagnostics/:id/results');
    expect(results?.body).toEqual({ results: [{ testKey: 'blood_glucose', result: '110 mg/dL' }] });
    expect([results, ...server.requests(SEND)].map((asked) => asked?.account?.user.role)).toEqual([
      'midwife',
      'midwife',
    ]);
    expect(server.requests(CHAT)[0]?.headers.authorization).toBe(`Bearer ${STATION_TOKEN}`);

    hold(server, 'POST /ai-intake/care-station/:id/terminal-message');
    await press('Finish & Clear Station for Next Patient');
    expect([valueOf('Phone Number *'), screen.queryByText(/Kola|Please stay/)]).toEqual(['', null]);
  });

  it('lets whoever steps in take the emergency in their own name', async () => {
    const server = await startStation();
    await checkIn();
    type('Your reply', 'I have chest pain');
    await press('Send');
    await screen.findByText('🚨 Please stay where you are.');
    await press('Staff Unlock 🔒');
    await stepIn();
    await press("I'm taking this");
    await screen.findByText(/taken by Hauwa Bello/);
    await press('Lock');
    expect(screen.queryByText(/first-aid checklist/)).toBeNull();
    expect(server.requests('POST /ai-intake/:id/emergency/acknowledge')).toHaveLength(1);
  });

  it('saves the face of a proven patient by itself, and that of a newcomer only under staff', async () => {
    jest.spyOn(imagePicker, 'mayUseCamera').mockResolvedValue(true);
    jest.spyOn(imagePicker, 'take').mockResolvedValue(PHOTO);
    const takePhoto = async () => {
      for (const button of ['📷 Capture Live Face Photo', 'Open System Camera', 'Save Live Face Photo'])
        await press(button);
    };
    const server = await startStation();
    await fill('Phone Number *', '08035550102');
    await press('Continue to Verification & Hx Intake →');
    await fill('6-Digit SMS OTP Code', '123456');
    await press('Verify & Continue to AI Hx Intake');
    await takePhoto();
    await screen.findByText('Live face photo captured and saved.');
    await press('Clear Station');

    await checkIn();
    const mend = server.lose(FACE_PHOTO);
    await takePhoto();
    await stepIn();
    await screen.findByText(/^No answer/);
    await act(async () => mend());
    await press('📷 Capture Live Face Photo');
    await press('Save Live Face Photo');
    await stepIn();
    await screen.findByText('Live face photo captured and saved.');
    const photos = server.requests(FACE_PHOTO);
    expect(photos.map(({ account, body }) => [account?.user.role, body.facePhotoSource])).toEqual([
      [undefined, 'live_camera_kiosk'],
      ['midwife', 'live_camera_staff'],
      ['midwife', 'live_camera_staff'],
    ]);
    // What the patient does next is their own.
    expect(useCareStationStore.getState().stepIn).toBeNull();
  });

  it('stops being one when it is revoked', async () => {
    const server = await startStation();
    stations(server.world).forEach((station) => (station.status = 'revoked'));
    await press('Staff Unlock 🔒');
    await waitFor(() => expect(address()).toBe('/landing'));
  });

  it('is unregistered by an administrator who steps in', async () => {
    await startStation();
    await press('Staff Unlock 🔒');
    await stepIn('Ngozi Umeh, Hospital admin');
    await press('Remove station registration from this device');
    await press('Remove');
    await pass(0.1);
    expect([address(), useCareStationStore.getState().stationToken]).toEqual(['/login', null]);
  });
});
