import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { createTransform } from 'redux-persist';

/** One record of the in-house event log. The session id is added when its batch is sent. */
export type OrvikUserEvent = {
  timestamp: string;
  name: string | undefined;
  data: Record<string, unknown>;
  sessionId: string;
};
export type BufferedEvent = Omit<OrvikUserEvent, 'sessionId'>;

type EventsState = {
  bufferEvents: BufferedEvent[];
  sessionId: string | null;
  isSendingEvents: boolean;
  tempSessionId: string | null;
  leaveTime: number;
  returnTime: number;
};

const SESSION_GAP = 300_000;
/** Without a leave time (0) the difference is the whole time since 1970: the app was never away. */
const IMPOSSIBLE_GAP = 10 ** 12;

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
    /** Takes the oldest records out: the ones that a batch has delivered. */
    removeSentEvents: (state, { payload: count }: PayloadAction<number>) => {
      state.bufferEvents.splice(0, count);
    },
    setIsSendingEvents: (state, { payload }: PayloadAction<boolean>) => {
      state.isSendingEvents = payload;
    },
    checkLeaveTime: (state) => {
      // iOS can report a second leave without a return between: the first one has saved the session.
      state.tempSessionId = state.sessionId ?? state.tempSessionId;
      state.sessionId = null;
      state.leaveTime = Date.now();
    },
    checkReturnTime: (state) => {
      state.tempSessionId = state.sessionId ?? state.tempSessionId;
      state.returnTime = Date.now();
    },
    changeSessionId: (state) => {
      const away = state.returnTime - state.leaveTime;
      const isNewSession = away > SESSION_GAP && away < IMPOSSIBLE_GAP;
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

/** For a browser, whose tabs share the persisted record: each event has one sender, the tab that it happened in. */
export const withoutOwnEvents = createTransform<EventsState, EventsState>(
  (events) => ({ ...events, bufferEvents: [], isSendingEvents: false }),
  null,
  { whitelist: ['events'] },
);
