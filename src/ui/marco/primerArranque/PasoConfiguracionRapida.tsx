/*
 * Collects the shop name, the person's name and an email, and hands them over cleaned up once all
 * three look complete. The raw text lives in local state, while the trimmed copy rebuilt on each
 * render drives validation, the disabled button and the submitted data. Enter walks through the
 * fields until everything is valid, and from then on submits the form. The parent owns the saving
 * state and the save error.
 */
import { type FormEvent, type KeyboardEvent, useState } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { LineaDeError } from '../../componentes/controles/LineaDeError.tsx';
import { CampoDeInicio } from './CampoDeInicio.tsx';

export interface DatosDeInicio {
  negocio: string;
  encargado: string;
  correo: string;
}

export interface PropiedadesDeConfiguracionRapida {
  alGuardar: (datos: DatosDeInicio) => void;
  guardando: boolean;
  error: string;
}

const LARGO_MINIMO = 2;

export function PasoConfiguracionRapida({ alGuardar, guardando, error }: PropiedadesDeConfiguracionRapida) {
  const [negocio, setNegocio] = useState('');
  const [encargado, setEncargado] = useState('');
  const [correo, setCorreo] = useState('');
  const datos = {
    negocio: negocio.trim(),
    encargado: encargado.trim(),
    correo: correo.trim().toLowerCase(),
  };
  const correoCompleto = /.@.+\../.test(datos.correo);
  const valido =
    datos.negocio.length >= LARGO_MINIMO && datos.encargado.length >= LARGO_MINIMO && correoCompleto;
  // Never goes back to false: after the first exit from the email, the warning comes and goes as
  // the text changes.
  const [dejoElCorreo, setDejoElCorreo] = useState(false);

  // Mientras falte algo, Enter pasa al siguiente campo.
  const alTeclear = (evento: KeyboardEvent<HTMLFormElement>) => {
    const { key, repeat, target, currentTarget } = evento;
    if (key !== 'Enter' || valido || !(target instanceof HTMLInputElement)) return;
    evento.preventDefault();
    // A held Enter would otherwise race through the fields. The default action is already
    // prevented, so the repeats do nothing.
    if (repeat) return;
    const campos = [...currentTarget.querySelectorAll('input')];
    // On the last input the index runs past the end and gives undefined; Enter then counts as
    // leaving the email, so its warning can show.
    const siguiente = campos[campos.indexOf(target) + 1];
    if (siguiente) siguiente.focus();
    else setDejoElCorreo(true);
  };

  const guardar = (evento: FormEvent) => {
    evento.preventDefault();
    if (valido && !guardando) alGuardar(datos);
  };
  return (
    <form className="portada-cuerpo" noValidate onSubmit={guardar} onKeyDown={alTeclear}>
      <header>
        <h2>Configuración rápida</h2>
        <p>Tres datos y entramos. Todo esto lo puedes cambiar después desde Configuración.</p>
      </header>
      <CampoDeInicio
        etiqueta="Nombre de tu tienda"
        ayuda="Sale en el menú y en los reportes que imprimas."
        placeholder="Ej. Abarrotes La Esquina"
        maxLength={40}
        autoFocus
        valor={negocio}
        alCambiar={setNegocio}
      />
      <CampoDeInicio
        etiqueta="Tu nombre"
        ayuda="Solo tu nombre, sin apellidos. Es para saber quién hizo cada venta."
        placeholder="Ej. Lupita"
        maxLength={24}
        valor={encargado}
        alCambiar={setEncargado}
      />
      <CampoDeInicio
        etiqueta="Tu correo"
        ayuda="Para recuperar tu cuenta y recibir tus comprobantes. No lo compartimos."
        placeholder="Ej. lupita@ejemplo.com"
        tipo="email"
        maxLength={80}
        error={
          dejoElCorreo && datos.correo !== '' && !correoCompleto && 'Revisa tu correo: parece incompleto.'
        }
        onBlur={() => setDejoElCorreo(true)}
        valor={correo}
        alCambiar={setCorreo}
      />
      {error && <LineaDeError texto={error} tono="mal" />}
      <Boton type="submit" tipo="principal" tamano="entrada" disabled={!valido} ocupado={guardando}>
        {guardando ? 'Guardando…' : 'Guardar'}
      </Boton>
    </form>
  );
}
