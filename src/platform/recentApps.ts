/** Whether what is on show stays in sight once the app has been left. The system is told to keep no picture of it. */
export const staysInSight: boolean = false;
