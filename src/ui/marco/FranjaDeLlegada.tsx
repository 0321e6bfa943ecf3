import { useEffect, useState } from 'react';
import { useStore } from '../../state/publicar/useStore.tsx';
import { Franja } from '../componentes/avisos/Franja.tsx';
import { IconInfo } from '../componentes/iconos/iconos.ts';

/** Casi siempre llega todo antes: avisar de algo que dura un instante sería un parpadeo. */
const PACIENCIA_MS = 1500;

/** La tienda abre con lo que hace falta para cobrar: las cifras de lo demás todavía pueden cambiar. */
export function FranjaDeLlegada() {
  const llegando = useStore((t) => t.llegando);
  const [tarda, setTarda] = useState(false);
  useEffect(() => {
    if (!llegando) return;
    const reloj = setTimeout(() => setTarda(true), PACIENCIA_MS);
    return () => clearTimeout(reloj);
  }, [llegando]);
  if (!llegando || !tarda) return null;
  return (
    <Franja icono={IconInfo} tono="info" fuerte="Los datos de tu tienda están llegando.">
      {' Ya puedes cobrar; las cuentas y la libreta estarán completas en un momento.'}
    </Franja>
  );
}
