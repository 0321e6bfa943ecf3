import { useState } from 'react';
import { revisarContrasena } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { tiendaGuardada } from '../../../state/nube/tienda.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { guardarVerificador, tocarSesion, useSesion } from '../../../state/sesion/sesionDeAcceso.ts';
import { useAlAbrir } from '../../piezas/comunes/useAlAbrir.ts';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { MedidorContrasena } from './MedidorContrasena.tsx';
import { VentanaDeCuenta } from './VentanaDeCuenta.tsx';

const SIN_PASE =
  'Entraste sin internet. Para cambiar tu contraseña hace falta conexión: sal y vuelve a entrar con internet.';
const VACIA = { actual: '', nueva: '', repetida: '' };

export function CambiarMiContrasena({ open, onClose }: { open: boolean; onClose: () => void }) {
  const sesion = useSesion();
  const toast = useStore((t) => t.toast);
  const [textos, setTextos] = useState(VACIA);
  const [error, setError] = useState('');
  const [ocupado, setOcupado] = useState(false);
  useAlAbrir(open, () => {
    setTextos(VACIA);
    setError('');
  });

  // Quien entró con un código de su correo no la sabe: por eso lo pidió.
  const pideActual = !sesion?.recuperacion;
  const { actual, nueva, repetida } = textos;

  const guardar = async () => {
    const problema =
      (!sesion?.token && SIN_PASE) ||
      (pideActual && !actual && 'Escribe tu contraseña actual.') ||
      revisarContrasena(nueva) ||
      (nueva !== repetida && 'Las dos nuevas no son iguales.');
    setError(problema || '');
    if (problema || !sesion) return;
    setOcupado(true);
    const respuesta = await llamarAcceso('cambiarContrasena', {
      sesion: sesion.token,
      actual: pideActual ? actual : '',
      nueva,
    });
    setOcupado(false);
    if (!respuesta.ok) {
      setError(respuesta.motivo);
      return;
    }
    void guardarVerificador(tiendaGuardada(), sesion.acceso.id, nueva, respuesta.cambiosContrasena);
    tocarSesion({ recuperacion: false });
    toast('Contraseña cambiada. Desde ahora entras con la nueva.');
    onClose();
  };

  const campo = (etiqueta: string, clave: keyof typeof VACIA) => (
    <Campo label={etiqueta}>
      <input
        className="input"
        type="password"
        autoComplete={clave === 'actual' ? 'current-password' : 'new-password'}
        value={textos[clave]}
        onChange={({ target }) => setTextos({ ...textos, [clave]: target.value })}
      />
    </Campo>
  );
  return (
    <VentanaDeCuenta
      open={open}
      onClose={onClose}
      titulo="Cambiar mi contraseña"
      sub="Solo tú la sabrás: ni el dueño puede verla."
      boton="Guardar contraseña"
      ocupado={ocupado}
      error={error}
      alGuardar={guardar}
    >
      {pideActual && campo('Contraseña actual', 'actual')}
      {campo('Contraseña nueva', 'nueva')}
      {campo('Repite la nueva', 'repetida')}
      <MedidorContrasena valor={nueva} />
    </VentanaDeCuenta>
  );
}
