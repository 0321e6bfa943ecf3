import { useEffect, useState } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';

const ARCHIVO = 'licencias-terceros.txt';

/** El texto de cada licencia. El archivo va junto a la página y se hace al construirla. */
export function TextosDeLicencias({ open, onClose }: { open: boolean; onClose: () => void }) {
  const [texto, setTexto] = useState<string | null>(null);
  useEffect(() => {
    if (!open) return;
    let vigente = true;
    void leer().then((leido) => vigente && setTexto(leido));
    return () => {
      vigente = false;
      setTexto(null);
    };
  }, [open]);
  return (
    <Modal
      open={open}
      onClose={onClose}
      wide
      title="Licencias de software de terceros"
      sub="El texto completo de cada licencia"
      footer={<Boton onClick={onClose}>Cerrar</Boton>}
    >
      {texto === null ? (
        <p>Cargando…</p>
      ) : (
        <pre className="licencias-texto" data-copiable="">
          {texto ||
            'Los textos completos se incluyen en la aplicación instalada. En esta versión de desarrollo no están.'}
        </pre>
      )}
    </Modal>
  );
}

/** "" si no está: en desarrollo nadie lo ha hecho. */
async function leer(): Promise<string> {
  try {
    const respuesta = await fetch(ARCHIVO);
    const texto = respuesta.ok ? await respuesta.text() : '';
    // Quien sirve la página en desarrollo contesta con ella misma lo que no encuentra.
    return texto.startsWith('<') ? '' : texto;
  } catch {
    return '';
  }
}
