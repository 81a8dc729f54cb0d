import dayjs from 'dayjs';

import { storage } from '@/core/state/storage';

/** How a browser asks the user to install the app: "type1" is a sheet at the bottom, "type2" a banner at the top. */
export type DriveAppInstallPopupStatus = 'type1' | 'type2' | 'hidden';

const STATUS = '@driveAppInstallPopup_Status';
const HIDDEN_DATE = '@driveAppInstallPopup_HiddenDate';
const HIDDEN_HOURS = 12;

const isStatus = (text: string | null): text is DriveAppInstallPopupStatus =>
  text === 'type1' || text === 'type2' || text === 'hidden';

async function readInstallPromptStatus(): Promise<DriveAppInstallPopupStatus> {
  const status = await storage.getItem(STATUS);
  return isStatus(status) ? status : 'type1';
}

const readInstallPromptHiddenDate = () => storage.getItem(HIDDEN_DATE);

export const writeInstallPromptStatus = (status: DriveAppInstallPopupStatus) =>
  storage.setItem(STATUS, status);

/** Call this when the user closes the banner. */
export async function hideInstallPrompt(): Promise<void> {
  await writeInstallPromptStatus('hidden');
  await storage.setItem(HIDDEN_DATE, new Date().toISOString());
}

/** Returns how the app asks the user to install it during this visit: with a sheet, with a banner, or not at all. */
export async function chooseInstallPrompt(): Promise<DriveAppInstallPopupStatus> {
  const status = await readInstallPromptStatus();
  if (status !== 'hidden') return status;
  // The user has closed the banner. After twelve hours, the app asks again, first with the sheet.
  const hiddenDate = await readInstallPromptHiddenDate();
  const isStillHidden = !hiddenDate || dayjs().diff(hiddenDate, 'hour') < HIDDEN_HOURS;
  if (isStillHidden) return 'hidden';
  await writeInstallPromptStatus('type1');
  return 'type1';
}
