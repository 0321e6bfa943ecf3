import { useEffect, useState } from 'react';

/** La hora, que cambia sola justo cuando cambia el minuto (o el segundo). */
export function useAhora(cada: 'minuto' | 'segundo' = 'minuto'): Date {
  const [ahora, setAhora] = useState(() => new Date());
  useEffect(() => {
    const paso = cada === 'minuto' ? 60_000 : 1_000;
    const reloj = setTimeout(() => setAhora(new Date()), paso - (ahora.getTime() % paso));
    return () => clearTimeout(reloj);
  }, [ahora, cada]);
  return ahora;
}
