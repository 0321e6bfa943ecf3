import { useEffect, useState } from 'react';

const PASOS = { segundo: 1_000, minuto: 60_000, hora: 3_600_000 };

/** La hora, que cambia sola justo cuando cambia el minuto (o lo que se pida). */
export function useAhora(cada: keyof typeof PASOS = 'minuto'): Date {
  const [ahora, setAhora] = useState(() => new Date());
  useEffect(() => {
    const paso = PASOS[cada];
    const cambia = ahora.getTime() + paso - (ahora.getTime() % paso);
    // Lo que estuvo escondido se quedó con la hora de entonces: al volver ya pasó la que sigue.
    const reloj = setTimeout(() => setAhora(new Date()), cambia - Date.now());
    return () => clearTimeout(reloj);
  }, [ahora, cada]);
  return ahora;
}
