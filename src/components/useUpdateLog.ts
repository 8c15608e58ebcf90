import { useEffect, useRef } from 'react';
import { UserInfoBasedLoggerClient } from 'src/telemetry';

/** For customers with extra logging: one line for each drawing in which a screen's inputs or state have changed. */
export function useUpdateLog(name: string, inputs: object, state: object) {
  const drawn = useRef({ inputs, state });
  useEffect(() => {
    const former = drawn.current;
    drawn.current = { inputs, state };
    UserInfoBasedLoggerClient.getInstance().logUpdate(name, former.inputs, former.state, inputs, state);
  });
}
