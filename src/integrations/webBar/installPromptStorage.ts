import dayjs from 'dayjs';

import { storage } from '@/core/state/storage';

/** "type1" shows the sheet, "type2" the banner on top. */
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

/** The user has closed the banner. */
export async function hideInstallPrompt(): Promise<void> {
  await writeInstallPromptStatus('hidden');
  await storage.setItem(HIDDEN_DATE, new Date().toISOString());
}

/** The stage of this visit: twelve hours after the banner was closed the prompt starts over. */
export async function enterInstallPromptStage(): Promise<DriveAppInstallPopupStatus> {
  const status = await readInstallPromptStatus();
  if (status !== 'hidden') return status;
  const hiddenDate = await readInstallPromptHiddenDate();
  if (!hiddenDate || dayjs().diff(hiddenDate, 'hour') < HIDDEN_HOURS) return 'hidden';
  await writeInstallPromptStatus('type1');
  return 'type1';
}
