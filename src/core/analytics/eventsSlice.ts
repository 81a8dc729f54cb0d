import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { createTransform } from 'redux-persist';

/** A record of the in-house event log. The session ID is added when the record is sent. */
export type OrvikUserEvent = {
  timestamp: string;
  name: string | undefined;
  data: Record<string, unknown>;
  sessionId: string;
};
export type BufferedEvent = Omit<OrvikUserEvent, 'sessionId'>;

/** The state of the in-house event log. */
type EventsState = {
  /** The records that wait to be sent. */
  bufferEvents: BufferedEvent[];
  /** Identifies the user's visit. Null while the app is in the background. */
  sessionId: string | null;
  isSendingEvents: boolean;
  /** While the app is in the background: the session ID of the last visit, which continues if the user returns soon. */
  tempSessionId: string | null;
  /** When the app has last left the foreground, in milliseconds since 1970. */
  leaveTime: number;
  /** When the app has last returned to the foreground. */
  returnTime: number;
};

/** If the app was in the background for longer than this, a new session begins. In milliseconds. */
const MAX_PAUSE = 300_000;
/** If the app was never in the background, `leaveTime` is 0. The calculated pause is then longer than this. */
const IMPOSSIBLE_PAUSE = 10 ** 12;

const newSessionId = () => `sid|${Date.now()}`;

const initialState: EventsState = {
  bufferEvents: [],
  sessionId: newSessionId(),
  isSendingEvents: false,
  tempSessionId: null,
  leaveTime: 0,
  returnTime: 0,
};

export const eventsSlice = createSlice({
  name: 'Event',
  initialState,
  reducers: {
    initializeEventStore: (state) => {
      state.sessionId = newSessionId();
      state.isSendingEvents = false;
    },
    setBufferEvents: (state, { payload }: PayloadAction<BufferedEvent>) => {
      state.bufferEvents.push(payload);
    },
    flushBufferEvents: (state) => {
      state.bufferEvents = [];
    },
    /** Removes the oldest records, which the service has received. The payload is their number. */
    removeSentEvents: (state, { payload: count }: PayloadAction<number>) => {
      state.bufferEvents.splice(0, count);
    },
    setIsSendingEvents: (state, { payload }: PayloadAction<boolean>) => {
      state.isSendingEvents = payload;
    },
    /** The app has left the foreground. */
    checkLeaveTime: (state) => {
      // iOS may report this twice. The second time, `sessionId` is null already, and `tempSessionId` must not change.
      state.tempSessionId = state.sessionId ?? state.tempSessionId;
      state.sessionId = null;
      state.leaveTime = Date.now();
    },
    /** The app has returned to the foreground. `changeSessionId` follows. */
    checkReturnTime: (state) => {
      state.tempSessionId = state.sessionId ?? state.tempSessionId;
      state.returnTime = Date.now();
    },
    /** Continues the last session after a short pause, and begins a new one after a long pause. */
    changeSessionId: (state) => {
      const pause = state.returnTime - state.leaveTime;
      const isNewSession = pause > MAX_PAUSE && pause < IMPOSSIBLE_PAUSE;
      state.sessionId = isNewSession ? newSessionId() : state.tempSessionId;
      state.tempSessionId = null;
      state.leaveTime = 0;
      state.returnTime = 0;
    },
    resetLeaveAndReturnTime: (state) => {
      state.leaveTime = 0;
      state.returnTime = 0;
    },
  },
});

export const {
  initializeEventStore,
  setBufferEvents,
  flushBufferEvents,
  removeSentEvents,
  setIsSendingEvents,
  checkLeaveTime,
  checkReturnTime,
  changeSessionId,
  resetLeaveAndReturnTime,
} = eventsSlice.actions;

/**
 * Stores the slice without the events that wait to be sent. For browsers, where another tab could otherwise load these
 * events and send them a second time.
 */
export const unsentEventsTransform = createTransform<EventsState, EventsState>(
  (events) => ({ ...events, bufferEvents: [], isSendingEvents: false }),
  null,
  { whitelist: ['events'] },
);
