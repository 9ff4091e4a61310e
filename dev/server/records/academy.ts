/** The academy's courses, and how far its two learners have come. */
import { accountNamed } from '../people';
import { kept } from '../world';
import { daysAgo } from './when';

/** The right answer is given first here, and offered second. */
const question = (questionId: string, stem: string, right: string, wrong: [string, string], explanation: string) => ({
  questionId,
  stem,
  options: [wrong[0], right, wrong[1]].map((text, place) => ({ id: 'abc'.charAt(place), text })),
  answerId: 'b',
  explanation,
});

/**
 * Derived from what `question` returns, so a field added there reaches the modules and the
 * attempts without a second declaration.
 */
export type Question = ReturnType<typeof question>;

/**
 * Fills in what the lessons have in common: fifteen minutes and the one source. `keyPoints` falls
 * back to an empty list, so a reader can loop over it without a check.
 */
const lesson = (lessonId: string, title: string, bodyMarkdown: string, keyPoints: string[] = []) => ({
  lessonId,
  title,
  minutes: 15,
  bodyMarkdown,
  keyPoints,
  sources: [{ title: 'Counter handbook', publisher: 'Quenmara', year: 2026, url: 'https://quenmara.example/handbook' }],
});

/**
 * The ids in here are referred to elsewhere: `storage` is a key of an enrollment's `best`, and
 * `heat` and `expiry` stand in `lessonsDone`. Renaming one means changing the enrollments below as
 * well.
 */
const STORAGE = {
  moduleId: 'storage',
  order: 1,
  title: 'Storing medicines',
  outcomes: ['Keep stock away from heat and damp', 'Sell the earliest expiry first'],
  lessons: [
    lesson(
      'heat',
      'Heat, light and damp',
      '## What spoils a medicine\nMost packs must stay **below 30 °C** and dry.\n\n- Keep shelves out of the sun\n- Keep cartons off the floor\n\n| The label says | Keep it |\n|---|---|\n| 2 to 8 °C | In a refrigerator |\n| Protect from light | In its carton |\n\n> When in doubt, do not sell it.',
      ['Read the label of every new delivery'],
    ),
    lesson(
      'expiry',
      'First to expire, first out',
      '1. Check the date on delivery\n2. Put the earliest date in front\n3. Set [expired packs](https://quenmara.example/returns) apart',
    ),
  ],
  questions: [
    question(
      'q1',
      'Where does a pack marked "2 to 8 °C" belong?',
      'In a refrigerator',
      ['On the top shelf', 'In a freezer'],
      'Warmth and frost both spoil it.',
    ),
    question(
      'q2',
      'Which pack is sold first?',
      'The one that expires first',
      ['The newest', 'The nearest'],
      'That way the least stock expires.',
    ),
  ],
  practical: { required: true, checklist: ['Arrange one shelf by expiry date', 'Fill in the temperature log'] },
};

/**
 * Both courses use this module. The second spreads it to change `order` to 1, which is a shallow
 * copy: the lessons, questions and checklist are the same objects in both, and `danger-signs` and
 * `q3` are the same ids.
 */
const REFERRAL = {
  moduleId: 'referral',
  order: 2,
  title: 'When to refer',
  outcomes: ['Know the danger signs in a child'],
  lessons: [
    lesson(
      'danger-signs',
      'Danger signs',
      'Send a child to a clinic **at once** who cannot drink, vomits everything, has convulsions or is hard to wake.',
      ['Referring comes before selling'],
    ),
  ],
  questions: [
    question(
      'q3',
      'A feverish child has had a convulsion. What do you do?',
      'Refer at once',
      ['Sell a syrup', 'Wait a day'],
      'A convulsion is a danger sign.',
    ),
  ],
  practical: { required: false, checklist: [] },
};

export const PASS_MARK = 70;

/**
 * A plain constant outside `kept`, so it is one object for the whole process. Treat it as
 * read-only, because a change made for one world would show in the others.
 */
export const COURSES = [
  {
    courseId: 'counter',
    title: 'Safe practice at the counter',
    summary: 'Storing, selling and knowing when to refer.',
    modules: [STORAGE, REFERRAL],
  },
  {
    courseId: 'children',
    title: 'The sick child',
    summary: 'A short refresher on danger signs.',
    modules: [{ ...REFERRAL, order: 1 }],
  },
];

export interface Application {
  applicationId: string;
  courseId: string;
  status: string;
  learnerId: string;
  nominatedById?: string;
  createdAt: string;
}

/** Goes by the id of its application. `best` holds the best score of each module's quiz, and of "final". */
export interface Enrollment {
  application: Application;
  /**
   * Lesson ids without their module or course. `danger-signs` belongs to both courses, so the id
   * alone doesn't tell which of them it was done for; `application.courseId` does.
   */
  lessonsDone: string[];
  best: Record<string, number>;
  certificateId?: string;
}

export interface Attempt {
  attemptId: string;
  /**
   * The enrollment itself and not its id, so a score written through an attempt lands in the
   * learner's record.
   */
  enrollment: Enrollment;
  /** A module's id, or "final". */
  of: string;
  /**
   * Whole questions with `answerId` and `explanation`, so an attempt can be marked from what it
   * holds.
   */
  questions: Question[];
  startedAt: string;
  deadlineAt?: string;
  result?: object;
}

/** The attendant has just begun; the pharmacy's administrator holds a certificate. */
export const academy = kept(() => {
  // Turns an account name into the user id that applications are matched by, and a number of days
  // into a past date. Both learners apply for the `counter` course.
  const applied = (applicationId: string, learner: string, status: string, days: number): Application => ({
    applicationId,
    courseId: 'counter',
    status,
    learnerId: accountNamed(learner).user.userId,
    createdAt: daysAgo(days),
  });
  // The first learner has done one of the three lessons in `counter` and has no scores. The second
  // has all three lessons, a score for both modules and for "final", and so a certificate.
  const enrollments: Enrollment[] = [
    { application: applied('enr-1', 'medicine_store_attendant', 'enrolled', 6), lessonsDone: ['heat'], best: {} },
    {
      application: applied('enr-2', 'pharmacy_admin', 'certified', 70),
      lessonsDone: ['heat', 'expiry', 'danger-signs'],
      best: { storage: 100, referral: 100, final: 100 },
      certificateId: 'QT-2026-0417',
    },
  ];
  // `applications` is a list of its own that holds the same objects as the enrollments. A new
  // status therefore shows in both places, but an application that is added to one list doesn't
  // appear in the other.
  return { enrollments, applications: enrollments.map(({ application }) => application), attempts: [] as Attempt[] };
});
